using System.Buffers;
using System.Net;
using System.Net.Sockets;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Extensions;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Extensions.Logging.Abstractions;
using Microsoft.Extensions.Options;

namespace Fernhollow.Server.Hosting;

/// <summary>Puts a <see cref="GameServer"/> on the network.</summary>
/// <remarks>It is Kestrel alone: the generic host around it would add nothing but time to the game's start.</remarks>
public sealed class HttpHost : IAsyncDisposable
{
    private static readonly TimeSpan LongestGoodbye = TimeSpan.FromSeconds(30);

    private readonly KestrelServer _kestrel;

    private HttpHost()
    {
        // The server has a lower limit of its own, and refuses with an error key.
        var options = new KestrelServerOptions { AddServerHeader = false, Limits = { MaxRequestBodySize = null } };
        var sockets = new SocketTransportFactory(Options.Create(new SocketTransportOptions()), NullLoggerFactory.Instance);
        _kestrel = new KestrelServer(Options.Create(options), sockets, NullLoggerFactory.Instance);
    }

    /// <summary>The base URL that is listened on, ending in a slash.</summary>
    public Uri Address => new(Addresses.First());

    private ICollection<string> Addresses => _kestrel.Features.GetRequiredFeature<IServerAddressesFeature>().Addresses;

    /// <param name="server">It may still be starting; requests wait for it.</param>
    /// <param name="urls">Addresses parted by semicolons; port 0 takes any free port.</param>
    /// <exception cref="IOException">An address is taken or unusable.</exception>
    public static async Task<HttpHost> StartAsync(Task<GameServer> server, string urls)
    {
        var host = new HttpHost();
        Array.ForEach(urls.Split(';', StringSplitOptions.RemoveEmptyEntries), host.Addresses.Add);
        try
        {
            await host._kestrel.StartAsync(new Application(server), CancellationToken.None).ConfigureAwait(false);
            return host;
        }
        catch (Exception error) when (error is FormatException or InvalidOperationException or ArgumentException or SocketException)
        {
            throw new IOException($"\"{urls}\" is no http address that this machine can listen on.", error);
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
        using var patience = new CancellationTokenSource(LongestGoodbye);
        await _kestrel.StopAsync(patience.Token).ConfigureAwait(false);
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

    private sealed class Application(Task<GameServer> server) : IHttpApplication<HttpContext>
    {
        public HttpContext CreateContext(IFeatureCollection contextFeatures) => new DefaultHttpContext(contextFeatures);

        public async Task ProcessRequestAsync(HttpContext context) => await Serve(await server, context);

        public void DisposeContext(HttpContext context, Exception? exception) { }
    }
}
