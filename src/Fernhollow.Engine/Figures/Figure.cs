namespace Fernhollow.Engine.Figures;

/// <summary>A jointed figure, as large as fits its rectangle and standing on the lower edge. It plays one animation at a time.</summary>
public class Figure : Node, IAnimate
{
    private const float BlendSeconds = 0.15f;

    private readonly Dictionary<string, SlotLook> _looks = [];
    private Skin? _skin, _defaultSkin;
    private BonePose[] _pose = [], _blendFrom = [];
    private (Matrix3x2 Matrix, float Alpha)[] _placed = [];
    private string?[] _keys = [];
    private float _blend = 1;

    /// <param name="rig">The name of a file in "content/figures".</param>
    /// <param name="skin">One of the rig's skins; the default one if absent.</param>
    /// <param name="loop">An animation to start with.</param>
    public Figure(string? rig = null, string? skin = null, string? loop = null)
    {
        Rig = rig is null ? null : Rig.Get(rig);
        SetSkin(skin);
        if (loop is not null)
        {
            Play(loop);
        }
    }

    /// <summary>Raised with the name of an animation that played once and has reached its end.</summary>
    public event Action<string>? Finished;

    /// <summary>Another rig starts at rest, in its default skin.</summary>
    public Rig? Rig
    {
        get;
        set
        {
            if (Change(ref field, value))
            {
                var bones = value?.Bones.Length ?? 0;
                _pose = new BonePose[bones];
                _blendFrom = new BonePose[bones];
                _placed = new (Matrix3x2, float)[bones];
                _keys = new string?[value?.Slots.Length ?? 0];
                _defaultSkin = value?.Skins.GetValueOrDefault(Rig.DefaultSkin) is { } address ? Skin.Get(address) : null;
                SetSkin(null);
                ResetSlots();
                Clear();
                InvalidateLayout();
            }
        }
    }

    public string? SkinName { get; private set; }

    /// <summary>Worn over the skin. One of another rig brings that rig with it.</summary>
    public Outfit? Outfit
    {
        get;
        set
        {
            Rig = value?.Rig ?? Rig;
            Change(ref field, value);
        }
    }

    public FigureAnimation? Animation { get; private set; }

    public bool Loops { get; private set; }

    /// <summary>Seconds into the animation. One that plays once holds its last pose.</summary>
    public float TrackTime { get; set => Change(ref field, value); }

    public float Speed { get; set; } = 1;

    /// <summary>Stops time; the figure is still drawn.</summary>
    public bool Frozen { get; set; }

    public bool Mirrored { get; set => Change(ref field, value); }

    public Color Color { get; set => Change(ref field, value); } = Color.White;

    /// <summary>Starts an animation. A missing one is reported, and the figure goes on as it was.</summary>
    /// <returns>A wait of the animation's length.</returns>
    public Wait Play(string animation, bool loop = true)
    {
        if (Rig?.Animations.GetValueOrDefault(animation) is not { } next)
        {
            Art.ReportMissing($"animation {Rig?.Name}/{animation}");
            return Wait.Frame;
        }

        Pose();
        _pose.CopyTo(_blendFrom, 0);
        _blend = Animation is not null && ActiveInScene ? 0 : 1;
        Animation = next;
        Loops = loop;
        TrackTime = 0;
        Redraw();
        return Wait.Seconds(next.Duration / Speed);
    }

    /// <summary>Ends the animation and goes back to rest.</summary>
    public void Clear()
    {
        Animation = null;
        _blend = 1;
        Redraw();
    }

    public float DurationOf(string animation) => Rig?.Animations.GetValueOrDefault(animation)?.Duration ?? 0;

    /// <summary>Dresses the figure. What a skin lacks comes from the default one.</summary>
    public void SetSkin(string? name)
    {
        var address = name is null ? null : Rig?.Skins.GetValueOrDefault(name);
        if (name is not null && address is null)
        {
            Art.ReportMissing($"skin {Rig?.Name}/{name}");
        }

        SkinName = name;
        _skin = address is null ? null : Skin.Get(address);
        Redraw();
    }

    /// <summary>Shows the piece with a key in a slot, or nothing, whatever the animation says.</summary>
    public void ShowInSlot(string slot, string? key) => Restyle(slot, look => look with { Fixed = true, Key = key, Own = null });

    /// <summary>Puts any sprite in a slot, with its pivot on the bone's joint.</summary>
    public void AttachToSlot(string slot, Sprite sprite) => Restyle(slot, look => look with { Own = sprite });

    public void ResetSlots()
    {
        _looks.Clear();
        Redraw();
    }

    public virtual void Animate(float seconds)
    {
        if (Frozen || Animation is not { } animation || (!Loops && TrackTime >= animation.Duration))
        {
            return;
        }

        _blend = Math.Min(1, _blend + seconds / BlendSeconds);
        var time = TrackTime + seconds * Speed;
        TrackTime = Loops ? time % animation.Duration : Math.Min(time, animation.Duration);
        if (!Loops && time >= animation.Duration)
        {
            _blend = 1;
            Finished?.Invoke(animation.Name);
        }
    }

    protected internal override LayoutSize MeasureWidth() => new(0, Rig?.Bounds.Width ?? 0);

    protected internal override LayoutSize MeasureHeight() => new(0, Rig?.Bounds.Height ?? 0);

    protected internal override void Draw(Painter painter)
    {
        if (Rig is not { } rig)
        {
            return;
        }

        Pose();
        PlaceBones(rig);

        // Limbs and jumps reach beyond the rectangle.
        using var fade = painter.FadeAsOne(Rect.Inflated(Height / 2));
        for (var i = 0; i < rig.Slots.Length; i++)
        {
            var slot = rig.Slots[i];
            var look = _looks.GetValueOrDefault(slot.Name);
            var (matrix, alpha) = _placed[slot.Bone];
            var tint = Color * (Outfit?.TintOf(slot.Name) ?? Color.White) * Color.White.WithAlpha(alpha);
            if (look.Own is { } own)
            {
                painter.DrawSprite(own, new Rect(rig.Bones[slot.Bone].Joint - own.Pivot * own.Size, own.Size), tint, matrix);
            }
            else if ((look.Fixed ? look.Key : _keys[i]) is { } key
                && (Piece(slot.Name, key) ?? Piece(slot.Name, Skin.RestKey)) is { } piece)
            {
                painter.DrawSprite(piece.Sprite, piece.Area, tint, matrix);
            }
        }
    }

    private Attachment? Piece(string slot, string key) =>
        Outfit?.Find(slot, key) ?? _skin?.Find(slot, key) ?? _defaultSkin?.Find(slot, key);

    private void Restyle(string slot, Func<SlotLook, SlotLook> change)
    {
        _looks[slot] = change(_looks.GetValueOrDefault(slot));
        Redraw();
    }

    private void Pose()
    {
        Array.Fill(_pose, BonePose.Rest);
        Array.Fill(_keys, Skin.RestKey);
        Animation?.Apply(TrackTime / Animation.Duration, _pose, _keys);
        for (var i = 0; _blend < 1 && !Frozen && i < _pose.Length; i++)
        {
            _pose[i] = BonePose.Lerp(_blendFrom[i], _pose[i], _blend);
        }
    }

    private void PlaceBones(Rig rig)
    {
        var scale = Math.Min(Width / rig.Bounds.Width, Height / rig.Bounds.Height);
        var fit = Matrix3x2.CreateTranslation(-rig.Bounds.Center.X, -rig.Bounds.Min.Y)
            * Matrix3x2.CreateScale(Mirrored ? -scale : scale, scale)
            * Matrix3x2.CreateTranslation(Rect.Center.X, Rect.Min.Y);
        for (var i = 0; i < _pose.Length; i++)
        {
            var (parent, alpha) = rig.Bones[i].Parent < 0 ? (fit, 1) : _placed[rig.Bones[i].Parent];
            _placed[i] = (_pose[i].About(rig.Bones[i].Joint) * parent, _pose[i].Alpha * alpha);
        }
    }

    private readonly record struct SlotLook(bool Fixed, string? Key, Sprite? Own);
}
