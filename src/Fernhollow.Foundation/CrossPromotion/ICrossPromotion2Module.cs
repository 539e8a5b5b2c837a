/*
 * Lets a game open and close the promotion page and follow by events what happens there.
 */
using Fernhollow.Foundation.Services.Modules;

namespace Fernhollow.Foundation.CrossPromotion;

/// <summary>Shows the maker's other games, and registers those that were installed from there.</summary>
public interface ICrossPromotion2Module : IModule
{
    event Action? EventClose;
    event Action<string>? EventError;
    event Action? EventOpen;
    event Action? EventInstallationAvailable;
    event Action<int>? EventInstallationRegistered;
    event Action? EventNewAppAvailable;
    event Action<CrossPromotionPage>? EventPageChanged;

    CrosspromotionGameData? GameData { get; set; }

    /// <summary>
    /// Needs game data; without it the module raises EventError and shows nothing.
    /// </summary>
    void Open();

    void Close();

    /// <summary>
    /// Also starts a check for promoted games.
    /// </summary>
    void SetGameData(long userId, int gameId, int currencySystem);

    void SetGameData(string userId, int gameId, int currencySystem);
}
