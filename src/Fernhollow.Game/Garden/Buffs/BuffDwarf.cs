using Fernhollow.Game.Garden.Stage;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Config;

namespace Fernhollow.Game.Garden.Buffs;

/// <summary>A little dwarf who patrols one row of a protected garden, and then rests until he is needed again.</summary>
public sealed class BuffDwarf() : BedWalker(Stature)
{
    private const float Stature = 0.42f, Speed = 150, Pace = 0.8f;

    public BuffType BuffType { get; private set; }

    /// <summary>Walks the whole row from either end.</summary>
    public void Spawn(Node row, DataBuffAnimation looks)
    {
        var start = (Chance.Range(0, 2) == 0 ? -1 : 1) * ((FieldsUi.Instance.Width / 2) + FadeDistance);
        SetParent(row);
        BuffType = looks.BuffType;
        Active = true;
        Figure.SetSkin(looks.SkinName);
        Place(start, facesRight: start < 0);
        After(WalkTo(-start, looks.AnimationName, Speed, Pace), Release);
    }

    public void Release() => Active = false;
}
