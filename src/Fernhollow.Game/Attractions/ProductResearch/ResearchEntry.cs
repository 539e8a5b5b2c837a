/*
 * Shows one product in the research selection and lets the player choose it. The texts are filled
 * once in the constructor, while SetActivated can later switch the entry between open and locked.
 * A click either hands the product to ResearchManager and calls the given callback, or explains
 * the refusal in a flying text.
 */
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Sound;

namespace Fernhollow.Game.Attractions.ProductResearch;

/// <summary>A product in the selection, with its research level, its growing time and its seeds.</summary>
public sealed class ResearchEntry : CardButton
{
    private const int RefusalSize = 60;

    private readonly ResearchPicture _picture = new(170);
    private readonly SeedBar _seeds = new();
    private readonly Action _chosen;

    public ResearchEntry(ResearchSubject subject, Action chosen) : base(Axis.Horizontal)
    {
        (Subject, _chosen) = (subject, chosen);
        var name = new Label(TextStyle.Strong) { Text = subject.Product.TranslatedName };
        var level = new Label(TextStyle.Small) { Text = $"{"Level".Translate()} {subject.Record.Level}" };
        var time = new Label(TextStyle.Small) { Text = TimeHelper.GetTimeString(TimeType.DHMSMSfloat, subject.Info.Duration) };
        var facts = new Section
        {
            new Row { name.OneLine().Left().Grow(), level.OneLine() },
            new Row { Spacing = Gap.Tiny, Children = [new Icon(IconSize.Tiny, KitArt.Clock), time.OneLine().Left().Grow()] },
            _seeds,
        };
        facts.Spacing = Gap.Tiny;
        this.With(_picture, facts.Wide(0).Grow());
        _seeds.Show(subject, "/");
        // This also draws the picture, so it is needed for unlocked products too.
        SetActivated(subject.IsUnlocked);
    }

    public ResearchSubject Subject { get; }

    public void SetActivated(bool activated)
    {
        _picture.Show(Subject.Product, locked: !activated);
        _seeds.Locked = !activated;
        // A locked entry takes no clicks, so OnClicked has no refusal for it.
        Interactable = activated;
        Plate = activated ? Ui.Kit.Plate.Card : Ui.Kit.Plate.CardLocked;
    }

    protected override void OnClicked()
    {
        SoundManager.Instance.PlayNormalSound(SoundName.ButtonRect);
        // A running research is checked first, because SetResearch would stop its countdown and
        // replace it. Null means that the product may be chosen.
        var refusal = ResearchManager.Instance.IsResearching ? "research_already_active"
            : Subject.NextInfo is null ? "max_level_reached"
            : null;
        if (refusal is null)
        {
            // Must come before the callback, so that the callback already finds the product in
            // ActualResearch.
            ResearchManager.Instance.SetResearch(Subject.ProductId);
            _chosen();
        }
        else
        {
            FlyingTextService.Instance.SpawnFlyingText(refusal.Translate(), this, RefusalSize);
        }
    }
}
