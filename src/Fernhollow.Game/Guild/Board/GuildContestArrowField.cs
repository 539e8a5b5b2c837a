using Fernhollow.Game.Guild.Parts;
using Fernhollow.Model.Guild;

namespace Fernhollow.Game.Guild.Board;

/// <summary>The arrows around one field, which lie in the gaps between it and its neighbours.</summary>
/// <param name="pitch">The distance from the middle of one field to that of the next.</param>
public sealed class GuildContestArrowField(Vector2 pitch) : Node
{
    private const float Side = 76;

    public void Reset() => DestroyChildren();

    /// <summary>A path that comes from the neighbour in that direction.</summary>
    public void SetPath(FieldDirection direction) => AddArrow(GuildViews.GuildArt("Arrow_Path"), direction).Rotation += 180;

    public void SetBoost(FieldDirection direction, bool greyedOut) =>
        AddArrow(GuildViews.GuildArt("Arrow_Boost"), direction).GreyScale = greyedOut;

    private Image AddArrow(Sprite? picture, FieldDirection direction)
    {
        var (column, row) = direction.Step();
        var arrow = new Image(picture) { Rotation = float.RadiansToDegrees(MathF.Atan2(-row, column)) };
        return Add(arrow.Sized(Side).At(Anchor.Center, Anchor.Center, column * pitch.X / 2, -row * pitch.Y / 2));
    }
}
