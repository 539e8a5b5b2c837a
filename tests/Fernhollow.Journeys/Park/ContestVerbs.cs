using Fernhollow.Game.Park.Contests;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Journeys.Quests;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Park;
using Fernhollow.Server.Content;
using Fernhollow.Server.Core;
using Fernhollow.Server.Park.Contests;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Journeys.Park;

/// <summary>Sets a contest up and plays its screens.</summary>
public static class ContestVerbs
{
    /// <summary>Data in which every week has the shipped contest of one kind.</summary>
    public static Func<GameData, GameData> Only(ParkContestType kind) => data =>
        data.With("park/contests/ContestRota", rota => rota["Contests"] = ShippedOnly("Contests", kind));

    /// <summary>Data in which every week has the shipped mini contest of one kind, on Monday.</summary>
    public static Func<GameData, GameData> OnlyMini(ParkContestType kind) => data => data.With("park/contests/ContestRota", rota =>
    {
        rota["MiniContests"] = ShippedOnly("MiniContests", kind);
        rota["MiniContestDays"] = JObject.Parse("""{ "From": "0.00:00:00", "Until": "1.00:00:00" }""");
    });

    /// <summary>Data in which the pair game's fair runs on Monday and Tuesday, and the calendar's on Thursday.</summary>
    public static GameData WithEarlyPairs(GameData data) => data.With("park/contests/FairRota", rota => rota["Fairs"] = JObject.Parse(
        """{ "Pairs": { "From": "0.00:00:00", "Until": "2.00:00:00" }, "Calendar": { "From": "3.00:00:00", "Until": "4.00:00:00" } }"""));

    private static JArray ShippedOnly(string list, ParkContestType kind) =>
        new(Play.Shipped("park/contests/ContestRota")[list]!.Single(row => $"{row["Type"]}" == $"{kind}"));

    extension(Player player)
    {
        /// <summary>A player of the contests' level with points in the running contest.</summary>
        public void JoinContest(int points = 0, bool hasPavilion = true)
        {
            player.StandAt(player.Config.ContestLevel);
            player.KnowAllLessons();
            player.Donated(hasPavilion ? [FeatureType.ParkContests] : []);
            player.Contests.Progress.AddPoints(player.Config.ActiveContest(player.Now)!.Id, points);
        }
    }

    extension(Play game)
    {
        public int ContestPoints => ContestManager.ProgressIn(ContestManager.GetShownContest()!).Points;

        /// <summary>Waits for the news of the running contest or fair, closing what opens before it, and dismisses it.</summary>
        public void ReadEventNews(string? picture = null, string answer = "contest_continue")
        {
            game.WaitUntil(() =>
            {
                (GameManager.PopUpModule.CurrentPopup is UIContestNews ? null : GameManager.PopUpModule.CurrentPopup)?.OnClickClose();
                return game.IsOpen<UIContestNews>();
            });
            var news = game.Screen<UIContestNews>();
            if (picture is not null)
            {
                game.Snapshot(picture);
            }

            game.ClickText(answer, news);
            game.WaitUntilClosed<UIContestNews>();
        }

        /// <summary>Clicks on until a prize's screen has nothing more to show.</summary>
        public void ClickThrough(Screen prize) => game.WaitUntil(() =>
        {
            if (game.FindAll<Button>(prize).FindLast(game.CanClick) is { } button)
            {
                game.ClickAt(game.PointToClick(button));
            }

            return !prize.ActiveInScene;
        });

        public void CollectThreshold()
        {
            game.Click<EventSliderEntry>(entry => entry.IsCollectable);
            game.Settle();
        }
    }
}
