namespace Fernhollow.Model.Core.Config;

/// <summary>The display layer of a screen, by its class name.</summary>
public sealed class DataPopup
{
    public int Id { get; init; }
    public string PopupName { get; init; } = "";
    public int Layer { get; init; }
}
