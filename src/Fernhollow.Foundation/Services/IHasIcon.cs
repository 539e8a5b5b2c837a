namespace Fernhollow.Foundation.Services;

/// <summary>Names one sprite of an atlas.</summary>
public interface IHasIcon
{
    string SpriteSheetName { get; }

    string IconName { get; }
}
