using System.Diagnostics;
using Fernhollow.Server.Hosting;

namespace Fernhollow.Server.Tests.Hosting;

/// <summary>The server's own process, which is killed after so many answers while other calls are on their way.</summary>
internal sealed class DoomedServer(Process process, HttpClient http, int answers)
{
    private int _answersLeft = answers;

    /// <summary>How often a test kills it; FERNHOLLOW_FAULT_SEEDS asks for more.</summary>
    public static int Kills => int.TryParse(Environment.GetEnvironmentVariable("FERNHOLLOW_FAULT_SEEDS"), out var count) ? count : 3;

    /// <param name="callers">They call side by side until they get no answer.</param>
    public static async Task Run(DirectoryInfo store, int answers, Func<DoomedServer, IEnumerable<Task>> callers)
    {
        var command = $"\"{typeof(GameServer).Assembly.Location}\" --data \"{store.FullName}\" --urls http://127.0.0.1:0 --api-key ours";
        using var process = Process.Start(new ProcessStartInfo("dotnet", command) { RedirectStandardOutput = true })
            ?? throw new InvalidOperationException("The server's process did not start.");
        try
        {
            var greeting = await process.StandardOutput.ReadLineAsync();
            using var http = new HttpClient(new SocketsHttpHandler { UseProxy = false });
            http.BaseAddress = new Uri($"{greeting?.Split()[^1]}");
            http.DefaultRequestHeaders.Add("apiKey", "ours");

            var server = new DoomedServer(process, http, answers);
            await Task.WhenAll(callers(server));
            Assert.True(server._answersLeft <= 0, "The server was lost before it was killed.");
        }
        finally
        {
            process.Kill();
            await process.WaitForExitAsync();
        }
    }

    /// <returns>Null once the server is gone.</returns>
    public async Task<Answer?> TrySend(string path, byte[] body)
    {
        try
        {
            using var reply = await http.PostAsync(path, new ByteArrayContent(body));
            var answer = Answer.Unpack(reply.StatusCode, await reply.Content.ReadAsByteArrayAsync());
            if (Interlocked.Decrement(ref _answersLeft) == 0)
            {
                process.Kill();
            }

            return answer;
        }
        catch (HttpRequestException)
        {
            return null;
        }
    }
}
