namespace Fernhollow.Game.Garden.Buffs;

/// <summary>A protection's row in the garden list.</summary>
// TODO(blockers): only what the garden list calls is here; it shows nothing yet.
public sealed class BuffEntry : Node
{
    public void SetBuffEntry(int id, DateTime endDate) { }

    public void SetCustomerBuffEntry(string id, DateTime endDate) { }
}
