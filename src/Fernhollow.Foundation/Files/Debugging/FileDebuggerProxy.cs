/*
 * Asks the file again each time a value is shown; Mode folds the two access flags into one word,
 * "NONE" when neither is set.
 */
namespace Fernhollow.Foundation.Files.Debugging;

/// <summary>Shows a file in the debugger.</summary>
internal sealed class FileDebuggerProxy(IFile file)
{
    public string Path => file.Path;

    public bool Exists => file.Exists;

    public long Size => file.Length;

    public string Mode => (file.CanRead, file.CanWrite) switch
    {
        (true, true) => "ReadWrite",
        (true, false) => "Read",
        (false, true) => "Write",
        _ => "NONE",
    };
}
