using System.Globalization;

namespace Fernhollow.Foundation.Ui.Popups;

/// <summary>Holds the pop-ups of one layer in front of a blocker that shields everything below from the pointer.</summary>
public sealed class PopupLayer : Node
{
    public PopupLayer(int number, Node blocker) : base("Layer" + number.ToString("#00", CultureInfo.InvariantCulture))
    {
        Number = number;
        this.Fill();
        Blocker = Add(blocker.Fill().Hidden());
    }

    public int Number { get; }

    public Node Blocker { get; }
}
