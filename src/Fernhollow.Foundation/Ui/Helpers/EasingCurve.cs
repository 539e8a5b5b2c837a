namespace Fernhollow.Foundation.Ui.Helpers;

/// <summary>An easing as an object, which maps even progress from 0 to 1 to eased progress.</summary>
public abstract class EasingCurve(Easing ease)
{
    public virtual float Evaluate(float x) => ease(x);
}

/// <summary>Starts fast and settles softly.</summary>
public sealed class EaseOutCubic() : EasingCurve(Ease.OutCubic);

/// <summary>Starts gently.</summary>
public sealed class EaseInSine() : EasingCurve(Ease.InSine);

/// <summary>Starts and ends gently.</summary>
public sealed class EaseInOutSine() : EasingCurve(Ease.InOutSine);

/// <summary>Ends gently.</summary>
public sealed class EaseOutSine() : EasingCurve(Ease.OutSine);
