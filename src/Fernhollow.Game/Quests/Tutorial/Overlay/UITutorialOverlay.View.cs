namespace Fernhollow.Game.Quests.Tutorial.Overlay;

// In landscape the speakers stand beside the bubble, in portrait upon it. Either way the bed's top row stays clear.
public sealed partial class UITutorialOverlay
{
    private const string FadeInClip = "Tutorial_SpeechBubbleFadeIn", FadeOutClip = "Tutorial_SpeechBubbleFadeOut";
    private const string TextChangeClip = "Tutorial_TextChange";
    private const float FadeInSeconds = 0.35f, ChangeSeconds = 0.3f, FadeOutSeconds = 0.66f, DarkAlpha = 0.7f, Drop = 120;

    /// <summary>In portrait the bubble lies over the buttons at the foot of the window, and must hide their captions too.</summary>
    private static float Lowering => Landscape ? 0 : 40;

    private readonly ColorFill _clickBlocker = new(Palette.Dimmer) { Name = "Click blocker", HitTarget = true, Active = false };
    private readonly Node _speech = new("Speech") { Active = false };
    private readonly Node _speechPlace = new Node("Speech's place").Fill(), _previewPlace = new Node("Preview's place").Fill();

    // In portrait a text may have four lines, and the last one must stay clear of the button on the lower edge.
    private readonly SpeechBubble _bubble = new()
    {
        Padding = Landscape ? new Insets(Gap.Huge, Gap.Large) : new Insets(Gap.Huge, Gap.Small, Gap.Huge, Gap.Huge),
    };

    private readonly Label _text = new(Landscape ? TextStyle.Speech : TextStyle.Body);
    private readonly Label _name = new Label(TextStyle.Caption).OneLine();
    private readonly Icon _arrow = new(IconSize.Tiny, KitArt.Right);
    private readonly Speaker _first = new("Speechbubble_Char_FadeIn", "Speechbubble_Char_FadeOut");
    private readonly Speaker _second = new("Speechbubble_SecondChar_FadeIn", "Speechbubble_SecondChar_FadeOut");

    public Button BubbleButton { get; } = new() { Name = "Tutorial bubble" };
    public TutorialHighlight Highlight { get; } = new();
    public TutorialPreview TutorialPreview { get; } = new();

    protected override Node Build()
    {
        var size = Landscape ? new Vector2(1640, 380) : new Vector2(1056, 390);
        var (x, y) = Landscape ? (size.X / 2 + 290, -Gap.Small) : (size.X / 2 - 140, size.Y - Gap.Small);
        var nameplate = new Panel(Plate.Chip(Palette.Wood)) { Padding = new Insets(Gap.Medium, Gap.Tiny), Children = [_name] };
        var next = new Row { Spacing = Gap.Small, Children = [new Label(TextStyle.Caption, "Tutorial_Next").OneLine(), _arrow] };
        var onward = new Panel(Plate.Chip(Palette.Green)) { Padding = new Insets(Gap.Medium, Gap.Small), Children = [next] };
        _bubble.Sized(size.X, size.Y).With(
            _text,
            nameplate.IgnoreLayout().At(Anchor.Top, Anchor.Center),
            onward.IgnoreLayout().At(Anchor.BottomRight, Anchor.Right, -Gap.Huge, Landscape ? Gap.Small : Gap.Medium + Gap.Tiny));

        // Both figures are mirrored by their scale; the second one's holder turns it back to face the first.
        _speech.Sized(size.X, size.Y).At(Anchor.Bottom).With(
            new Node("First") { _first }.Sized(0).At(Anchor.Bottom, x, y),
            new Node("Second") { Scale = new Vector2(-1, 1), Children = [_second] }.Sized(0).At(Anchor.Bottom, -x, y),
            BubbleButton.With(_bubble).At(Anchor.Bottom));
        return new Node("Overlay")
        {
            _clickBlocker.Fill(), _previewPlace.With(TutorialPreview), Highlight, _speechPlace.With(_speech),
        }.Fill();
    }

    private void AddClips()
    {
        // The overlay itself is invisible, so it does not spring open.
        Animation.Add(new Clip(OpenClip, FadeInSeconds, _ => { }));
        Animation.Add(new Clip(FadeInClip, FadeInSeconds, t => Pose(Ease.Between(t, 0, 0.5f), 1 - Ease.OutBack(t), textAlpha: t)));
        Animation.Add(new Clip(FadeOutClip, FadeOutSeconds, t => Pose(1 - Ease.OutQuad(t), Ease.OutQuad(t), textAlpha: 1 - t)));
        Animation.Add(new Clip(TextChangeClip, ChangeSeconds, t => _text.Alpha = 1 - Ease.Hump(t)));
        _arrow.Tween(0.5f, t => _arrow.Shift = new Vector2(Gap.Small * (t - 0.5f), 0), Ease.InOutSine).Looping();
    }

    private void Pose(float alpha, float drop, float textAlpha)
    {
        _speech.Alpha = alpha;
        _speech.Shift = new Vector2(0, -Drop * drop);
        _text.Alpha = textAlpha;
    }

    /// <summary>Places the bubble and the figures for a page, and turns the bubble's tail to whoever speaks.</summary>
    private void ChangeNpc(TutorialDialog page)
    {
        var secondSpeaker = page.FirstNpcIsSpeaking ? null : page.SecondNpcId;
        var firstSpeaks = secondSpeaker is null;
        _speech.Position = new Vector2(0, page.SpeechbubbleHeight - Lowering);
        _first.Show(page.HideFirstNpc ? null : page.FirstNpcId, firstSpeaks);
        _second.Show(page.SecondNpcId, !firstSpeaks);
        _name.Text = ConfigManager.Config.NPCs[secondSpeaker ?? page.FirstNpcId].Name;
        _bubble.Tail = Landscape ? new Vector2(firstSpeaks ? 1 : 0, 0.7f) : new Vector2(firstSpeaks ? 0.73f : 0.27f, 1);
    }
}
