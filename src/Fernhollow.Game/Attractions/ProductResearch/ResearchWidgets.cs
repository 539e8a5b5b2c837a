/*
 * Provides two small displays for research: the picture of a product, and a bar of the seeds
 * collected against those needed. Each Show sets its contents anew from its arguments, so an
 * instance can be reused for another product; the grey tint of the seed icon is set apart, through
 * Locked.
 */
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Attractions.ProductResearch;

/// <summary>A product's icon, or its golden tile if it is a premium plant.</summary>
internal sealed class ResearchPicture : Stack
{
    private readonly Image _icon;
    private readonly PremiumPlantPicture _premium;
    private readonly Icon _lock = new Icon(IconSize.Tiny, KitArt.Lock).IgnoreLayout().At(Anchor.BottomRight);

    public ResearchPicture(float side) =>
        this.Sized(side).With(_icon = new Image().Sized(side), _premium = new() { Side = side, BlocksHits = false }, _lock);

    public void Show(DataProduct product, bool locked = false)
    {
        _icon.Active = !product.IsPremium;
        _premium.Active = product.IsPremium;
        // The padlock is for ordinary products; a premium tile shows its locked state itself,
        // through SetLocked below.
        _lock.Active = locked && !product.IsPremium;
        (_icon.Sprite, _icon.GreyScale) = (product.ProductIcon, locked);
        if (!product.IsPremium)
        {
            return;
        }

        _premium.Tile.SetEntry(product, null);
        if (locked)
        {
            _premium.Tile.SetLocked();
        }
        else
        {
            _premium.Tile.SetUnlocked();
        }
    }
}

/// <summary>The seeds that a research has of those it needs. It glitters when they suffice.</summary>
internal sealed class SeedBar : Row
{
    private readonly Icon _icon = new(IconSize.Tiny, Art.Get("MainElementsAtlas/SeedPacket"));
    private readonly ProgressBar _bar = new();
    /// <summary>
    /// The effect has no end of its own. Show turns it on and off through Active, and PlayOnEnable
    /// starts it again.
    /// </summary>
    private readonly Particles _glitter =
        new(Sparkles.Glitter with { Duration = float.PositiveInfinity, PerSecond = 2 }) { PlayOnEnable = true };

    public SeedBar()
    {
        Spacing = Gap.Tiny;
        StretchesAcross = true;
        this.With(_icon, _bar.With(_glitter.Fill()).Grow());
    }

    public bool Locked { set => _icon.GreyScale = value; }

    public void Show(ResearchSubject subject, string separator)
    {
        var have = subject.Record.Seeds;
        var need = subject.Info.Seeds;
        // Without a next level there is nothing left to collect, so the bar is drawn full and a
        // text replaces the numbers. Otherwise 7 seeds of 20 with the separator " / " read "7 /
        // 20".
        var isDone = subject.NextInfo is null;
        _bar.Show(isDone ? need : have, need);
        _bar.Label.Text = isDone ? "research_max_level_reached".Translate() : $"{have}{separator}{need}";
        _glitter.Active = subject.HasSeeds && !isDone;
    }
}
