using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Model.Garden;

namespace Fernhollow.Journeys.Fixture;

// The garden's fields, and working them with the mouse.
public sealed partial class Play
{
    /// <summary>Reads and closes the note that a plant's last seeds stay.</summary>
    public void KeepLastSeeds(int productId)
    {
        var note = Screen<UILastSeeds>();
        Assert.Equal(productId, note.Data.Plant.Id);
        ClickText("btn_ok", note);
        WaitUntilClosed<UILastSeeds>();
    }

    /// <summary>The shown garden's fields, row by row from the top.</summary>
    public Field[] Fields => FieldManager.Instance.Fields;

    /// <summary>Drags over the fields, which plants, waters or harvests them as the first one needs, and lets the effects begin.</summary>
    public void Work(params IEnumerable<Field> fields)
    {
        DragOver(fields);
        Wait(0.2);
    }

    /// <summary>Waits until nothing is growing any more.</summary>
    public void WaitUntilRipe()
    {
        Wait(Fields.Max(each => each.GetRemainingProductionTime()));
        WaitUntil(() => !Fields.Any(each => each.FieldState is FieldState.Dry or FieldState.Watered), what: "every crop is ripe");
    }

    /// <summary>Plants the selected product, waits and harvests it.</summary>
    public void Grow(params Field[] fields)
    {
        Work(fields);
        WaitUntilRipe();
        Work(fields);
    }

    /// <summary>Goes to another garden from code, where the way there is not what the journey is about.</summary>
    public void EnterGarden(int gardenId)
    {
        GardenManager.Instance.ChangeGarden(gardenId);
        WaitUntil(() => GardenManager.Instance.AreFieldsInPlay);
    }

    /// <summary>Sends the queued field actions and waits for the answer.</summary>
    public void SendBatch()
    {
        Backend.SendFieldBulks();
        Settle();
    }
}
