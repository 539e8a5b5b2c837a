/*
 * Loads test data from Files/Fixtures below the test binaries' folder.
 */
namespace Fernhollow.Foundation.Tests.Files;

internal static class Fixture
{
    public static byte[] Bytes(string name) => File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "Files", "Fixtures", name));
}
