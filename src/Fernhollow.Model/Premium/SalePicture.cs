namespace Fernhollow.Model.Premium;

/// <summary>Asks for the picture of a sale.</summary>
/// <param name="Identifier">The sale's own, followed by its phase.</param>
public sealed record PayEventPopUpRequestData(string Identifier, bool IsWebGl = false)
{
    public const string StartPhase = "_start", EndPhase = "_end";
}

/// <summary>Where a sale's picture is, and the HTML colour of the text on it.</summary>
public sealed record PayEventPopUpResponseData(string ImagePath, string Identifier, string Color);
