/*
 * Sends the favour requests and keeps the latest answer. Each public request goes through Ask,
 * which stores the answer in CurrentFavour before it raises the matching event, so a listener that
 * reads CurrentFavour sees the new state. A failed request leaves CurrentFavour as it was and
 * raises the fail event, except for GetOverview, which passes no failure handler.
 */
using Fernhollow.Game.Core.Backend;
using Fernhollow.Model.Core;
using Fernhollow.Model.Dwarves;
using Fernhollow.Model.Dwarves.Config;

namespace Fernhollow.Game.Dwarves.Favours;

/// <summary>The favours' end of the wire. Every answer replaces the whole record.</summary>
public sealed class SubModule_DwarfenFavour : SubModule<SubModule_DwarfenFavour>
{
    public event Action? OnGetOverview;
    public event Action? OnStartFavour;
    public event Action<string>? OnStartFavourFail;

    /// <summary>The server has booked this favour's need and reward.</summary>
    public event Action<DataDwarvenFavour>? OnCollectFavour;

    public event Action<string>? OnCollectFavourFail;

    /// <summary>Empty before the first answer.</summary>
    public DwarvenFavourResponseData CurrentFavour { get; private set; } = new();

    public void GetOverview() => Ask(ApiCalls_DwarvenFavour.GetOverview, () => OnGetOverview?.Invoke());

    public void StartFavour() =>
        Ask(ApiCalls_DwarvenFavour.StartFavour, () => OnStartFavour?.Invoke(), error => OnStartFavourFail?.Invoke(error));

    /// <summary>
    /// The request itself does not name the favour; the argument only travels on to the listeners
    /// of OnCollectFavour, which use it to book the need and reward.
    /// </summary>
    public void CollectFavour(DataDwarvenFavour favour) =>
        Ask(ApiCalls_DwarvenFavour.CollectFavour, () => OnCollectFavour?.Invoke(favour), error => OnCollectFavourFail?.Invoke(error));

    private void Ask(Call<None, DwarvenFavourResponseData> call, Action answered, Action<string>? failed = null) => Post(call,
        answer =>
        {
            CurrentFavour = answer;
            answered();
        },
        failed);
}
