using Fernhollow.Game.Core;

namespace Fernhollow.Game.Quests.Tutorial.Overlay;

/// <summary>A character at the speech bubble, who steps forward to speak and back to listen.</summary>
public sealed class Speaker : Figure
{
    private const string TalkAnimation = "talk";
    private const float ResizeSeconds = 0.15f;

    private static readonly Color s_listening = Color.Rgb(0xd2d2d2);

    private readonly Clip _fadeIn, _fadeOut;
    private readonly ClipPlayer _clips;
    private bool _isLit = true;

    /// <param name="fadeInClip">Names the step into the light.</param>
    /// <param name="fadeOutClip">Names the step back into the shade.</param>
    public Speaker(string fadeInClip, string fadeOutClip)
    {
        _fadeIn = new Clip(fadeInClip, ResizeSeconds, t => Color = Color.Lerp(s_listening, Color.White, t));
        _fadeOut = new Clip(fadeOutClip, ResizeSeconds, t => Color = Color.Lerp(Color.White, s_listening, t));
        _clips = new ClipPlayer(_fadeIn, _fadeOut);
        this.Sized(280, 445).At(Anchor.Bottom).Hidden().With(_clips);
    }

    /// <summary>The character who was shown last.</summary>
    public int? NpcId { get; private set; }

    /// <param name="npcId">Null lets the figure duck away.</param>
    /// <param name="speaks">Whether the page is this character's.</param>
    public void Show(int? npcId, bool speaks)
    {
        this.StopTweens();
        if (npcId is not { } id)
        {
            this.ScaleYTo(0, ResizeSeconds).Then(() => Active = false);
            return;
        }

        var size = GameSettings.Current.Landscape ? (speaks ? 1.5f : 1.3f) : (speaks ? 0.9f : 0.8f);
        if (!Active)
        {
            Active = true;
            Scale = new Vector2(-size, 0);
        }

        var npc = ConfigManager.Config.NPCs[id];
        if (NpcId != id)
        {
            NpcId = id;
            Rig = Rig.Get(npc.File);
            SetSkin(npc.SkinName);
        }

        Play(speaks ? TalkAnimation : npc.AnimationName);
        this.ScaleTo(new Vector2(-size, size), ResizeSeconds);
        Light(speaks);
    }

    private void Light(bool speaks)
    {
        var clip = speaks ? _fadeIn : _fadeOut;
        if (speaks != _isLit)
        {
            _isLit = speaks;
            _clips.Play(clip.Name);
        }
        else
        {
            // The bubble may have been skipped in the middle of the clip.
            _clips.Sample(clip.Name, 1);
        }
    }
}
