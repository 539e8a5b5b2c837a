using System.Buffers;
using System.Net;
using System.Net.Sockets;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Extensions;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace Fernhollow.Server.Hosting;

/// <summary>Puts a <see cref="GameServer"/> on the network.</summary>
public sealed class HttpHost : IAsyncDisposable
{
    private readonly WebApplication _application;

    private HttpHost(WebApplication application) => _application = application;

    /// <summary>The base URL that is listened on, ending in a slash.</summary>
    public Uri Address => new(_application.Urls.First());

    /// <param name="server">It may still be starting; requests wait for it.</param>
    /// <param name="urls">Addresses parted by semicolons; port 0 takes any free port.</param>
    /// <exception cref="IOException">An address is taken or unusable.</exception>
    public static async Task<HttpHost> StartAsync(Task<GameServer> server, string urls)
    {
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.WebHost.UseKestrelCore().UseUrls(urls).ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;

            // The server has a lower limit of its own, and refuses with an error key.
            kestrel.Limits.MaxRequestBodySize = null;
        });
        builder.Services.AddSingleton<IHostLifetime, OwnedLifetime>();
        var application = builder.Build();
        application.Run(async context => await Serve(await server, context));
        try
        {
            await application.StartAsync().ConfigureAwait(false);
            return new HttpHost(application);
        }
        catch (Exception error)
        {
            await application.DisposeAsync().ConfigureAwait(false);
            if (error is FormatException or InvalidOperationException or ArgumentException or SocketException)
            {
                throw new IOException($"\"{urls}\" is no http address that this machine can listen on.", error);
            }

            throw;
        }
    }

    /// <summary>Listens on loopback: on the preferred port if it is free, else on any.</summary>
    public static async Task<HttpHost> StartOnLoopbackAsync(Task<GameServer> server, int preferredPort = 0)
    {
        try
        {
            return await StartAsync(server, $"http://127.0.0.1:{preferredPort}").ConfigureAwait(false);
        }
        catch (IOException) when (preferredPort != 0)
        {
            return await StartOnLoopbackAsync(server).ConfigureAwait(false);
        }
    }

    /// <summary>Stops listening once the requests under way are answered.</summary>
    public async ValueTask DisposeAsync()
    {
        await _application.StopAsync().ConfigureAwait(false);
        await _application.DisposeAsync().ConfigureAwait(false);
    }

    private static async Task Serve(GameServer server, HttpContext context)
    {
        var (request, response) = (context.Request, context.Response);
        var body = await ReadBody(request);
        var reply = Uri.TryCreate(request.GetEncodedUrl(), UriKind.Absolute, out var url)
            ? server.Handle(new Incoming(request.Method, url, name => request.Headers[name], body))
            : Reply.Error(Errors.InvalidRequest, HttpStatusCode.BadRequest);

        response.StatusCode = (int)reply.Status;
        response.ContentType = reply.ContentType;
        response.ContentLength = reply.Body.Length;
        foreach (var (name, value) in reply.Headers)
        {
            response.Headers[name] = value;
        }

        await response.Body.WriteAsync(reply.Body);
    }

    // Reads just past the limit, which is enough for the server to refuse the request.
    private static async Task<byte[]> ReadBody(HttpRequest request)
    {
        while (true)
        {
            var read = await request.BodyReader.ReadAsync();
            if (read.IsCompleted || read.Buffer.Length > Incoming.MaxBodyBytes)
            {
                var body = read.Buffer.ToArray();
                request.BodyReader.AdvanceTo(read.Buffer.End);
                return body;
            }

            request.BodyReader.AdvanceTo(read.Buffer.Start, read.Buffer.End);
        }
    }

    // The default lifetime would take over the process's signals, which belong to whoever started the host.
    private sealed class OwnedLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
