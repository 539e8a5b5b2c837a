using Fernhollow.Game.Core;
using Fernhollow.Game.Park;

namespace Fernhollow.Game.Community.People.Friends;

// The paid round of all friends' parks.
public sealed partial class UIFriends
{
    private const float SecondsToTheStars = 0.05f, SecondsToTheNextRow = 0.2f;

    /// <summary>The round is booked: each friend whose coins it took sparkles in turn.</summary>
    public void HandleVisitCollectAll()
    {
        if (ActiveInScene)
        {
            StartRoutine(CollectAnimation());
        }
        else
        {
            Relationships.SetAllCollected();
        }
    }

    private void InitializeVisitAll()
    {
        var currency = ConfigManager.Config.VisitParkCollectAllCurrency;
        var amount = ConfigManager.Config.VisitParkCollectAllAmount;
        _visitAllText.Text = "VisitAllFriends".Translate();

        SubModule_Park.Instance.EventVisitCollectAll += _ => HandleVisitCollectAll();
        VisitAllButton.SetButton(() => VisitAll(currency, amount), currency, amount, ButtonStyle.Green);
    }

    // The coins around the visitor must not be found twice, and if there are no others the round costs nothing.
    private void VisitAll(int currency, int amount)
    {
        ParkManager.Instance.CollectRest();
        if (Relationships.AllCollected())
        {
            RefreshFriends();
        }
        else
        {
            SubModule_Park.Instance.CollectAll(currency, amount);
        }
    }

    private IEnumerator<Wait> CollectAnimation()
    {
        _dialog.CloseButton.Interactable = VisitAllButton.Interactable = false;
        foreach (var row in Users.Rows.Where(row => row.Relationship?.CanCollect(GameManager.User.Id) == true))
        {
            row.Bounce();
            yield return Wait.Seconds(SecondsToTheStars);
            row.Sparkle();
            yield return Wait.Seconds(SecondsToTheNextRow);
            Relationships.SetCollected(row.Id);
        }

        Relationships.SetAllCollected();
        RefreshFriends();
        _dialog.CloseButton.Interactable = true;
    }
}
