namespace Fernhollow.Server;

internal static class Program
{
    private static void Main()
    {
    }
}
