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
    /// <summary>How many accounts, or portal log-ins, one address gets in a row before it has to wait.</summary>
    public const int RationedBurst = 40;

    // Far more than a call takes. Whoever has sent only half of one would hold up the end for as long as they like.
    private static readonly TimeSpan LongestGoodbye = TimeSpan.FromSeconds(3);

    // Providers give a home 56 bits of its own or fewer.
    private const int HomesBytes = 7;

    private readonly KestrelServer _kestrel;
    private readonly Doorkeeper _door = new();

    private HttpHost(SocketTransportOptions transport)
    {
        // The server has a lower limit of its own, and refuses with an error key.
        var options = new KestrelServerOptions { AddServerHeader = false, Limits = { MaxRequestBodySize = null } };
        var sockets = new SocketTransportFactory(Options.Create(transport), NullLoggerFactory.Instance);
        _kestrel = new KestrelServer(Options.Create(options), sockets, NullLoggerFactory.Instance);
    }

    /// <summary>The base URL that is listened on, ending in a slash.</summary>
    public Uri Address => new(Addresses.First());

    private ICollection<string> Addresses => _kestrel.Features.GetRequiredFeature<IServerAddressesFeature>().Addresses;

    /// <param name="server">It may still be starting; requests wait for it.</param>
    /// <param name="urls">Addresses parted by semicolons; port 0 takes any free port.</param>
    /// <exception cref="IOException">An address is taken or unusable.</exception>
    public static Task<HttpHost> StartAsync(Task<GameServer> server, string urls) =>
        new HttpHost(new SocketTransportOptions()).ListenAsync(server, urls);

    /// <summary>Serves on a socket that is listening already, and takes it over.</summary>
    /// <param name="server">It may still be starting; requests wait for it.</param>
    public static Task<HttpHost> StartAsync(Task<GameServer> server, LoopbackPort port) =>
        new HttpHost(new SocketTransportOptions { CreateBoundListenSocket = _ => port.Socket }).ListenAsync(server, $"{port.Address}");

    /// <summary>Stops listening once the requests under way are answered.</summary>
    public async ValueTask DisposeAsync()
    {
        using var patience = new CancellationTokenSource(LongestGoodbye);
        await _kestrel.StopAsync(patience.Token).ConfigureAwait(false);
    }

    private static async Task Serve(GameServer server, Doorkeeper door, HttpContext context)
    {
        var (sender, response) = (Sender(context), context.Response);
        var reply = await door.Admit(server, sender, () => Receive(context, sender), context.RequestAborted);
        response.StatusCode = (int)reply.Status;
        response.ContentType = reply.ContentType;
        response.ContentLength = reply.Body.Length;
        foreach (var (name, value) in reply.Headers)
        {
            response.Headers[name] = value;
        }

        await response.Body.WriteAsync(reply.Body);
    }

    private static async Task<Incoming> Receive(HttpContext context, string sender)
    {
        var request = context.Request;
        request.Scheme = Forwarded(context, "X-Forwarded-Proto") is "https" ? "https" : request.Scheme;
        Refuse.Unless(Uri.TryCreate(request.GetEncodedUrl(), UriKind.Absolute, out var url), Errors.InvalidRequest);
        return new(request.Method, url, name => request.Headers[name], await ReadBody(request)) { Sender = sender };
    }

    private static string Sender(HttpContext context) =>
        Network(Forwarded(context, "X-Forwarded-For") ?? $"{context.Connection.RemoteIpAddress}");

    // A proxy on this machine appends whom and how it was asked; from anywhere else such a header is only a claim.
    private static string? Forwarded(HttpContext context, string header) =>
        context.Connection.RemoteIpAddress is { } peer && IPAddress.IsLoopback(peer)
            ? context.Request.Headers.GetCommaSeparatedValues(header).LastOrDefault()
            : null;

    // Every home on IPv6 has billions of addresses, which begin alike. Some proxies add a port, which changes with each connection.
    private static string Network(string address) => !IPEndPoint.TryParse(address, out var end) ? address
        : end.Address is { AddressFamily: AddressFamily.InterNetworkV6, IsIPv4MappedToIPv6: false } home
            ? Convert.ToHexString(home.GetAddressBytes()[..HomesBytes])
            : $"{end.Address.MapToIPv4()}";

    private static async Task<byte[]> ReadBody(HttpRequest request)
    {
        if (request.ContentLength > Incoming.MaxBodyBytes)
        {
            throw Incoming.TooLarge();
        }

        // One of unknown length is read just past the limit, which is enough for the server to refuse it.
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

    private async Task<HttpHost> ListenAsync(Task<GameServer> server, string urls)
    {
        Array.ForEach(urls.Split(';', StringSplitOptions.RemoveEmptyEntries), Addresses.Add);
        try
        {
            await _kestrel.StartAsync(new Application(server, _door), CancellationToken.None).ConfigureAwait(false);
            return this;
        }
        catch (Exception error) when (error is FormatException or InvalidOperationException or ArgumentException or SocketException)
        {
            throw new IOException($"\"{urls}\" is no http address that this machine can listen on.", error);
        }
    }

    private sealed class Application(Task<GameServer> server, Doorkeeper door) : IHttpApplication<HttpContext>
    {
        public HttpContext CreateContext(IFeatureCollection contextFeatures) => new DefaultHttpContext(contextFeatures);

        public async Task ProcessRequestAsync(HttpContext context) => await Serve(await server, door, context);

        public void DisposeContext(HttpContext context, Exception? exception) { }
    }
}
