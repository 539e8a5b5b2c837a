/*
 * Runs the server's assembly with dotnet as a child process and judges it only from outside, by
 * its HTTP answers or by what it writes to standard error. Start adds the test's own data folder
 * to the arguments and keeps the process in _server, from where Dispose ends it. The field holds
 * one process, so a test should call Start only once; a second call would leave the first process
 * running.
 */
using System.Diagnostics;
using System.Net;
using Fernhollow.Model.Core.Config;
using Fernhollow.Server.Hosting;

namespace Fernhollow.Server.Tests.Hosting;

/// <summary>The server as a program of its own, reached over a real socket.</summary>
public sealed class StandaloneTests : IDisposable
{
    /// <summary>
    /// Shares the prefix of the server's settings without being one. Start sets it by default, so
    /// the server must come up in spite of it.
    /// </summary>
    private const string AnotherProgramsVariable = "FERNHOLLOW_SupportSalt";

    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("fernhollow-alone-");
    private Process? _server;

    public void Dispose()
    {
        _server?.Kill();
        // Kill does not wait, and a process that is still ending may hold files open in the folder
        // deleted below.
        _server?.WaitForExit();
        _server?.Dispose();
        _folder.Delete(recursive: true);
    }

    [Fact]
    public async Task It_answers_under_its_own_key_and_refuses_bad_bodies_with_a_reason()
    {
        // Port 0 lets the system pick a free port, so the address is known only from the last word
        // of the greeting.
        var greeting = await Start("--urls http://127.0.0.1:0 --api-key ours --dev").StandardOutput.ReadLineAsync();
        using var http = new HttpClient(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = new Uri($"{greeting?.Split()[^1]}") };
        Assert.Equal(HttpStatusCode.Unauthorized, (await http.GetAsync(ApiCalls.Alive)).StatusCode);

        http.DefaultRequestHeaders.Add("apiKey", "ours");
        Assert.Contains("Passphrase", await http.GetStringAsync(ApiCalls.CreateUser));
        Assert.Equal("invalid_request", await Refusal(ApiCalls_Config.Config, "junk"u8.ToArray()));
        Assert.Equal("request_too_large", await Refusal(ApiCalls.Load.Path, new byte[40_000_000]));

        // As behind a proxy with TLS.
        http.DefaultRequestHeaders.Add("X-Forwarded-Proto", "https");
        Assert.Contains("https://127.0.0.1", await http.GetStringAsync("api/crosspromo/endpoint"));

        async Task<string> Refusal(string path, byte[] body)
        {
            using var response = await http.PostAsync(path, new ByteArrayContent(body));
            return new Answer(response.StatusCode, await response.Content.ReadAsStringAsync()).AsRefusal();
        }
    }

    [Theory]
    [InlineData("--api_key ours", "Usage")]
    [InlineData("-api-key ours", "Usage")]
    [InlineData("ours", "Usage")]
    [InlineData("--api-key=", "Usage")]
    [InlineData("--api-key", "Usage")]
    [InlineData("--api-key --no-neighbours", "Usage")]
    [InlineData("--DevMode maybe", "Usage")]
    [InlineData("--urls nonsense", "cannot start")]
    [InlineData("", "Usage", "FERNHOLLOW_API_KEY")]
    public async Task A_mistaken_setting_is_explained(string arguments, string explanation, string variable = AnotherProgramsVariable)
    {
        // Standard error ends when the process does. A server that accepted the mistaken setting
        // would run on, and this limit then fails the test.
        using var patience = new CancellationTokenSource(TimeSpan.FromMinutes(1));
        var said = await Start(arguments, variable).StandardError.ReadToEndAsync(patience.Token);

        Assert.Contains(explanation, said);
        Assert.DoesNotContain("Exception", said);
    }

    private Process Start(string arguments, string variable = AnotherProgramsVariable)
    {
        var command = $"\"{typeof(GameServer).Assembly.Location}\" --data \"{_folder.FullName}\" {arguments}";
        var start = new ProcessStartInfo("dotnet", command) { RedirectStandardOutput = true, RedirectStandardError = true };
        start.Environment[variable] = "ours";
        return _server = Process.Start(start) ?? throw new InvalidOperationException("The server's process did not start.");
    }
}
