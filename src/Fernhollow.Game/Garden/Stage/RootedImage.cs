namespace Fernhollow.Game.Garden.Stage;

/// <summary>A picture at its natural size that stands, sways and grows on its sprite's own pivot.</summary>
public class RootedImage : Image
{
    public void Show(Sprite? sprite)
    {
        Sprite = sprite;
        if (sprite is not null)
        {
            (Pivot, Size) = (sprite.Pivot, sprite.Size);
        }
    }
}
