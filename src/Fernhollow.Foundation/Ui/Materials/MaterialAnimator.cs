namespace Fernhollow.Foundation.Ui.Materials;

/// <summary>Animates a value of a given material, or else of a private copy of its image's material.</summary>
public abstract class MaterialAnimator : BaseAnimator
{
    private Material? _replaced;

    public Material? TheMaterial { get; set; }

    public bool UsesSharedMaterial { get; private set; } = true;

    private MaterialAnimator? CopyUser => Node.Components.OfType<MaterialAnimator>().FirstOrDefault(other => !other.UsesSharedMaterial);

    protected override void OnCreate()
    {
        if (TheMaterial is null)
        {
            var image = Node as Image ?? throw new InvalidOperationException(
                "You have no material assigned to material animator but there is also no renderer component on the gameObject!");

            // Animators of one image must work on the same copy, or only the last would show.
            var sibling = CopyUser;
            _replaced = sibling is null ? image.Material : sibling._replaced;
            TheMaterial = image.Material = sibling?.TheMaterial ?? image.Material?.Copy() ?? new Material();
            UsesSharedMaterial = false;
        }

        base.OnCreate();
        Sample(PlayInverse ? 1 : 0);
    }

    protected override void OnDestroy()
    {
        if (!UsesSharedMaterial && Node is Image image && CopyUser is null)
        {
            image.Material = _replaced;
        }
    }
}

/// <summary>Blends a material's colour between two.</summary>
public sealed class MaterialColorAnimator : MaterialAnimator
{
    public Color StartValue { get; set; }

    public Color EndValue { get; set; }

    protected override void Sample(float sample) =>
        TheMaterial?.SetColor(Value, Color.Lerp(StartValue, EndValue, Math.Clamp(sample, 0, 1)));
}

/// <summary>Moves a material's number between two, and beyond them where the curve overshoots.</summary>
public sealed class MaterialFloatAnimator : MaterialAnimator
{
    public float StartValue { get; set; }

    public float EndValue { get; set; }

    protected override void Sample(float sample) => TheMaterial?.SetFloat(Value, float.Lerp(StartValue, EndValue, sample));

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (UsesSharedMaterial)
        {
            Sample(0);
        }
    }
}

/// <summary>Slides a material's picture, or the vector of it that is named.</summary>
public sealed class MaterialTextureOffset : MaterialAnimator
{
    public Vector2 Speed { get; set; }

    protected override void Sample(float sample)
    {
        if (Value.Length > 0)
        {
            TheMaterial?.SetVector(Value, new Vector4(Speed * sample, 0, 0));
        }
        else
        {
            TheMaterial?.MainTextureOffset = Speed * sample;
        }
    }
}
