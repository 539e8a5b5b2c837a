/*
 * Pairs a character with a speech bubble whose text can be changed or folded. Greet sets the text
 * at once and pops the bubble up, while Say and a click normally go through the change clip. _text
 * keeps the full speech, _wanted is what the bubble is to read next, and the label holds what it
 * reads now; ChangeText carries _wanted into the label halfway through the clip. Both Greet and
 * Say call Dress first to put the right character on stage.
 */
using Fernhollow.Game.Core;

namespace Fernhollow.Game.Quests.Widgets;

/// <summary>A character with a speech bubble. A click folds the text away, and the next brings it back.</summary>
public sealed class QuestGiver : LinearGroup
{
    private const string FadeInClip = "Speechbubble_TextFadeIn", ChangeClip = "Speechbubble_TextChange", Folded = "...";
    private const float ClipSeconds = 0.3f;

    private readonly Figure _figure = new();
    private readonly Label _name = new Label(TextStyle.Caption).OneLine();
    private readonly Label _speech;
    private readonly ClipPlayer _clips;
    private string _text = "";
    private string _wanted = "";
    /// <summary>
    /// Null until the first Dress, so that the first character is loaded whatever its number, even
    /// 0.
    /// </summary>
    private int? _npcId;

    public QuestGiver() : base(GameSettings.Current.Landscape ? Axis.Vertical : Axis.Horizontal)
    {
        var landscape = Direction == Axis.Vertical;
        _speech = new Label(landscape ? TextStyle.Body : TextStyle.Small);
        Bubble = new Button(OnSpeechbubbleClick) { new SpeechBubble(landscape ? Anchor.Bottom : Anchor.Left) { _speech }.Stretch() };
        _clips = new ClipPlayer(
            new Clip(FadeInClip, ClipSeconds, t => Bubble.Scale = new Vector2(Ease.OutBack(t))),
            new Clip(ChangeClip, ClipSeconds, ChangeText));

        var stage = new Spotlight(landscape ? 700 : 330)
        {
            _figure.Fill(new Insets(0, 0, 0, Gap.Large)),
            new Panel(Plate.Chip(Palette.Wood)) { Padding = new Insets(Gap.Medium, Gap.Tiny), Children = [_name] }
                .IgnoreLayout().At(Anchor.Bottom).AtMost(landscape ? 720 : 370),
        };
        Spacing = Gap.Large;
        StretchesAcross = true;
        Children = landscape ? [Bubble.Stretch().High(290), stage] : [stage, Bubble.Wide(0).Grow().AtMost(height: 330)];
        Add(_clips);
    }

    public Button Bubble { get; }

    public bool IsAnimating => _clips.IsPlaying();

    /// <summary>Shows a character whose bubble pops up with a text.</summary>
    public void Greet(int npcId, string text)
    {
        Dress(npcId);
        _speech.Text = _wanted = _text = text;
        _speech.Alpha = 1;
        _clips.Play(FadeInClip);
    }

    /// <summary>Changes over to another text, and perhaps another character.</summary>
    public void Say(int npcId, string text)
    {
        Dress(npcId);
        _wanted = _text = text;
        if (IsAnimating)
        {
            // A running clip is not started over. The text goes in at once, and a change clip
            // still on its way to the middle will write the same _wanted.
            _speech.Text = text;
        }
        else
        {
            _clips.Play(ChangeClip);
        }
    }

    private void OnSpeechbubbleClick()
    {
        // A click during a clip is dropped, so the bubble cannot be folded while its text is still
        // changing.
        if (!IsAnimating)
        {
            _wanted = _wanted == Folded ? _text : Folded;
            _clips.Play(ChangeClip);
        }
    }

    private void ChangeText(float t)
    {
        _speech.Alpha = 1 - Ease.Hump(t);
        // Tested as a threshold because a frame may not fall on exactly 0.5; the later frames just
        // write the same text again.
        if (t >= 0.5f)
        {
            _speech.Text = _wanted;
        }
    }

    private void Dress(int npcId)
    {
        // The same character speaking again keeps its animation running instead of starting it
        // afresh.
        if (_npcId == npcId)
        {
            return;
        }

        var npc = ConfigManager.Config.NPCs[npcId];
        _npcId = npcId;
        _name.Text = npc.Name;
        _figure.Rig = Rig.Get(npc.File);
        _figure.SetSkin(npc.SkinName);
        _figure.Play(npc.AnimationName);
    }
}
