/*
 * Shows one achievement group as a clickable row. SetEntry takes the group's current step, fills
 * in texts, star and bar, and decides what a click does: collect a finished step, or open the list
 * of steps. The active state of the gift mark serves as the flag for a collectable step, and both
 * Dress and the click handler rely on it. Collect locks the row until SetEntry is called again.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Community.Config;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.Honours;

/// <summary>One group's row, at its current step. A click collects that step, or else lists them all.</summary>
public sealed class AchievementEntry : CardButton
{
    /// <summary>By the number of finished steps.</summary>
    private static readonly string[] s_stars = ["rarity_gold_hg", "rarity_bronze", "rarity_silver", "rarity_gold"];

    /// <summary>
    /// Repeats by pass id, counted from 1: ids 1, 2 and 3 take green, blue and violet, and 4 is
    /// green again.
    /// </summary>
    private static readonly Shade[] s_passShades = [Palette.Green, Palette.Blue, Palette.Violet];

    private readonly Image _icon = new Image().Sized(190);
    private readonly Icon _star = new(IconSize.Tiny), _passIcon = new(IconSize.Small);
    private readonly Icon _collectMark = new(IconSize.Small, Art.Get("MainElementsAtlas/icon_gift"));
    private readonly Label _header = new Label(TextStyle.Strong).OneLine().Left(), _description = new Label(TextStyle.Hint).Left();
    private readonly ProgressBar _bar = new(56);
    private readonly Particles _sparkles = new(Sparkles.Burst with { Burst = 24 });

    public AchievementEntry() : base(Axis.Horizontal)
    {
        var medal = new Stack { _icon, _star.IgnoreLayout().At(Anchor.BottomRight, Gap.Small, -Gap.Small) };
        var facts = new Section { _header, _description.AtMost(height: 100), _bar };
        facts.Spacing = Gap.Tiny;
        this.With(medal, facts.Wide(0).Grow(), new Column { _collectMark, _passIcon }, _sparkles.IgnoreLayout().Fill());
        _collectMark.ScaleTo(1.15f, 0.6f, Ease.InOutSine).Looping();
    }

    /// <summary>The step on show.</summary>
    public DataAchievement? Step { get; private set; }

    /// <summary>
    /// Read from the mark itself, so it is valid only after SetEntry has set that mark.
    /// </summary>
    public bool IsCollectable => _collectMark.Active;

    public void SetEntry(AchievementEntryData data)
    {
        var step = data.Current;
        var steps = data.Achievements;
        // When no step is open, Current falls back on the last one, which may have no record; a
        // blank one then stands for no progress.
        var record = AchievementEntryData.RecordOf(step) ?? new Achievement();
        var position = steps.IndexOf(step) + 1;
        var finished = record.Finished is not null;
        Step = step;
        _header.Text = $"{data.Group.Name} ({position}/{steps.Count})";
        (_description.Text, _icon.Sprite) = (data.Group.Description, data.Group.DataIcon.IconSprite);
        // Counts finished steps, the current one included once it is done. On the third step the
        // index is 2 (silver) before the finish and 3 (gold) after it; later steps stay at gold.
        _star.Sprite = Art.Get($"MainElementsAtlas/{s_stars[Math.Min(finished ? position : position - 1, s_stars.Length - 1)]}");

        // A finished last step shows exactly the amount it needed, whatever its record holds;
        // other steps show the recorded progress.
        var progress = finished && position == steps.Count ? step.NeededAmount : record.Progress;
        _bar.Show(progress, step.NeededAmount);
        _bar.Label.Text = CurrencyHelper.OutOf(progress, step.NeededAmount);
        _bar.Active = !record.Collected;
        // Has to be set before Dress and Clicked.Set below, since both ask IsCollectable.
        _collectMark.Active = finished && !record.Collected;
        // Releases the lock that Collect put on the row.
        Interactable = true;
        Dress(step.SpecialPassRequired);
        Clicked.Set(IsCollectable
            ? () => Collect(step)
            : () => GameManager.OpenPopup<UIAchievementInformation>(new AchievementInformationPopUpData(steps)));
    }

    public void StartAnimation()
    {
        _icon.Punch(0.4f);
        _sparkles.Play();
    }

    protected override void OnClicked() => SoundManager.Instance.PlayNormalSound(SoundName.ButtonRect);

    private void Dress(int? passId)
    {
        _passIcon.Active = passId is not null;
        // A plain choice between the two card plates, which the pass colours below replace, even
        // for a collectable step.
        Plate = IsCollectable ? Ui.Kit.Plate.CardSpecial : Ui.Kit.Plate.Card;
        if (passId is { } id)
        {
            var shade = s_passShades[(id - 1) % s_passShades.Length];
            _passIcon.Sprite = ConfigManager.Config.Icons[ConfigManager.Config.SpecialPass[id].Icon].IconSprite;
            Plate = Ui.Kit.Plate.Of(new PlateLook(shade.Toward(Color.White, 0.78f), 36) { Edge = shade.Bottom, EdgeWidth = 6 });
        }
    }

    private void Collect(DataAchievement step)
    {
        // A step tied to a pass needs that pass's offer among the bought products. Without it the
        // click leads to the shop's pass tab, and the row stays clickable for a later try.
        if (step.SpecialPassRequired is { } pass
            && !GameManager.User.BoughtProducts.ContainsKey(ConfigManager.Config.SpecialPass[pass].OfferId))
        {
            GameManager.OpenPopup<UIPremiumShop>(new TabSystemPopupData { TabIndex = UIPremiumShop.PassTab, SuperPassId = pass });
            return;
        }

        // Locked before the request goes out, so that a second click can't collect the same step
        // twice.
        Interactable = false;
        GameManager.SaveModule.SubModulePlayer.CollectAchievement(step.Id);
    }
}
