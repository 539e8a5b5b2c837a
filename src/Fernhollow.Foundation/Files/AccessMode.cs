namespace Fernhollow.Foundation.Files;

/// <summary>How a file is opened.</summary>
public enum AccessMode
{
    Read = 0,
    WriteTruncate = 1,
    WriteAppend = 2,
    ReadWrite = 3,
}
