/*
 * Plays one reminder from its fade-in to its own removal. The constructor builds the card fully
 * transparent and not blocking hits, and OnCreate starts the fade-in and schedules FadeOut. A
 * click opens the shop and fades the card out early. Both ways end in Destroy.
 */
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Ui.Sprites;

namespace Fernhollow.Game.Premium.Reminders;

/// <summary>A reminder that fades in over the garden for a while, and leads to the shop.</summary>
public sealed class InformationEntry : CardButton
{
    private const string FadeInClip = "InformationEntry_FadeIn", FadeOutClip = "InformationEntry_FadeOut";
    private const float FadeSeconds = 1, ShownSeconds = 8, EntryWidth = 780;

    private readonly ClipPlayer _clips;

    public InformationEntry(InformationData reminder, int remainingSeconds) : base(Axis.Horizontal)
    {
        Plate = Ui.Kit.Plate.CardSpecial;
        Alpha = 0;
        BlocksHits = false;
        _clips = new ClipPlayer(new Clip(FadeInClip, FadeSeconds, t => Alpha = t), new Clip(FadeOutClip, FadeSeconds, t => Alpha = 1 - t));
        Add(_clips);
        // With 300 seconds left the text names the time; at 0 or below, the key ending in _Expired
        // is used instead.
        var text = remainingSeconds < 1
            ? $"{reminder.DescriptionTranslationText}_Expired".Translate()
            : reminder.DescriptionTranslationText.Translate()
                .Replace("%%TIME%%", TimeHelper.GetTimeString(TimeType.OnlyOne, remainingSeconds));
        this.Wide(EntryWidth).With(
            new Icon(IconSize.Medium, SpriteService.GetSprite(reminder.SpriteAtlasName, reminder.SpriteName)),
            new Section
            {
                Spacing = 0,
                Children =
                    [new Label(TextStyle.Strong, reminder.HeaderTranslationText).Left(), new Label(TextStyle.Small) { Text = text }.Left()],
            });
    }

    protected override void OnCreate()
    {
        After(_clips.Play(FadeInClip), () => BlocksHits = true);
        // Counted from creation, so the fade-in is included: 1 + 8 = 9 seconds, then 1 more to
        // fade out.
        After(FadeSeconds + ShownSeconds, FadeOut);
    }

    protected override void OnClicked()
    {
        // Drops the FadeOut that OnCreate scheduled, which would otherwise start a second fade. It
        // must come before FadeOut, which schedules Destroy in the same way.
        StopAllRoutines();
        UIPremiumShop.Open(UIPremiumShop.GeneralTab, closeOthers: true);
        FadeOut();
    }

    private void FadeOut()
    {
        BlocksHits = false;
        After(_clips.Play(FadeOutClip), Destroy);
    }
}
