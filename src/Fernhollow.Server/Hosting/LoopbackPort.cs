using System.Net;
using System.Net.Sockets;

namespace Fernhollow.Server.Hosting;

/// <summary>A port on loopback that takes connections at once. They wait there until an <see cref="HttpHost"/> serves it.</summary>
public sealed class LoopbackPort
{
    /// <param name="preferred">The port to take if it is free; any other is taken if not.</param>
    /// <exception cref="SocketException">The machine has no port to give.</exception>
    public LoopbackPort(int preferred = 0)
    {
        try
        {
            Socket = Listen(preferred);
        }
        catch (SocketException) when (preferred != 0)
        {
            Socket = Listen(0);
        }

        Address = new Uri($"http://127.0.0.1:{((IPEndPoint)Socket.LocalEndPoint!).Port}/");
    }

    public Uri Address { get; }

    internal Socket Socket { get; }

    private static Socket Listen(int port)
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        try
        {
            socket.Bind(new IPEndPoint(IPAddress.Loopback, port));
            socket.Listen();
            return socket;
        }
        catch (SocketException)
        {
            socket.Dispose();
            throw;
        }
    }
}
