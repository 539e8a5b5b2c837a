/*
 * Offers grants, tests and feature switches in two cards, which the constructor fills from the
 * configuration, so that must be loaded before a menu is made. The drop-downs write the chosen ids
 * into fields, and the grant buttons read them when pressed. The switches are built in the off
 * position, so RefreshFeatureToggles has to run before they tell the truth; UISettings calls it at
 * each opening.
 */
using Fernhollow.Foundation.Extensions;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Ui.Selection;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Services.Preferences;

/// <summary>The settings screen's tools for a development server: grants, a fresh start, and a switch for each feature.</summary>
internal sealed class DeveloperMenu : Section
{
    private const float ReloadDelay = 0.5f;

    /// <summary>
    /// Filled by the constructor with one switch for each value of the enum, so that a refresh can
    /// find the switch of a feature.
    /// </summary>
    private readonly Dictionary<FeatureType, ToggleEntry> _featureToggles = [];
    /// <summary>
    /// Written by the drop-downs' actions and read when a grant is submitted, so a grant goes to
    /// the latest choice.
    /// </summary>
    private int _currencyId, _productId;

    public DeveloperMenu()
    {
        var config = ConfigManager.Config;
        var tools = Add(new Card { StretchChildren = true });
        tools.With(
            new Label(TextStyle.Heading, "Developer_Header").Left(),
            Choice(config.Currencies.Select(currency => (currency.Key, currency.Value.CurrencyName)), id => _currencyId = id),
            Grant("Developer_AddCurrency", amount => SubModule_Dev.Instance.CheatCurrency(_currencyId, amount)),
            Choice(config.Products.Select(product => (product.Key, product.Value.TranslatedName)), id => _productId = id),
            Grant("Developer_AddItem", amount => SubModule_Dev.Instance.CheatProduct(_productId, amount)),
            Grant("Developer_AddExperience", amount => SubModule_Dev.Instance.CheatExperience(amount)),
            Tool("Developer_TestException", () => throw new InvalidOperationException("Test exception from the settings screen")),
            Tool("Developer_PayEvent", ChooseRandomSale),
            Tool("Developer_DeleteSave", DeleteSaveGame, ButtonStyle.Red));

        var features = Add(new SwitchCard("Developer_Features"));
        foreach (var feature in Enum.GetValues<FeatureType>())
        {
            _featureToggles[feature] = features.AddSwitch($"{feature}", SettingToggle.ReminderIcon, false, on => SetFeature(feature, on));
        }
    }

    /// <summary>
    /// Asks FeatureManager anew, since a feature may have been unlocked elsewhere since the last
    /// opening.
    /// </summary>
    public void RefreshFeatureToggles()
    {
        foreach (var (feature, toggle) in _featureToggles)
        {
            toggle.SetIsOn(FeatureManager.IsUnlocked(feature));
        }
    }

    /// <summary>
    /// Makes a drop-down with an icon that follows the choice. Each entry's action sets the icon
    /// and passes the same id on: the assignment yields the nullable type of icon.Id, hence the
    /// Value.
    /// </summary>
    private static Row Choice(IEnumerable<(int Id, string Name)> options, Action<int> chosen)
    {
        var icon = new ProductIcon(IconSize.Small);
        var menu = new DropDownMenu();
        foreach (var (id, name) in options)
        {
            menu.AddDropDownEntry(() => chosen((icon.Id = id).Value), name);
        }

        // Has to follow the loop, as there is no first entry before it.
        menu.SelectFirst();
        return new Row { Spacing = Gap.Small, Alignment = Anchor.Left, Children = [icon, menu] };
    }

    /// <summary>
    /// Pairs an amount field with a button. The key also names the field, as in
    /// Developer_AddItem_Amount, which tells the fields of the several grants apart.
    /// </summary>
    private static Row Grant(string key, Action<int> grant)
    {
        var input = new TextField("Developer_Amount") { Name = $"{key}_Amount" }.ForAmounts();
        return new Row { Spacing = Gap.Small, Children = [input.Wide(0).Grow(), Tool(key, Submit).Wide(0).Grow()] };

        void Submit()
        {
            // Text that is no int is ignored without a message: "25" grants 25, while an empty
            // field or "3000000000", which is beyond the range of int, does nothing.
            if (int.TryParse(input.Text, out var amount))
            {
                grant(amount);
            }
        }
    }

    private static TextButton Tool(string key, Action action, ButtonStyle style = ButtonStyle.Orange)
    {
        var button = new TextButton(key, style).Compact();
        button.Clicked.Add(action);
        return button;
    }

    private static void SetFeature(FeatureType feature, bool unlocked)
    {
        if (unlocked)
        {
            FeatureManager.Instance.AddFeatureUnlock(feature);
        }
        else
        {
            FeatureManager.Instance.RemoveFeatureUnlock(feature);
        }
    }

    private static void ChooseRandomSale()
    {
        // Does nothing if no event is found, and logs the change only if the payment service
        // accepted the event.
        if (GameManager.PaymentService.PaymentEvents.GetRandomOrNull() is { } sale && GameManager.PaymentService.DebugChooseEvent(sale))
        {
            Log.Info($"CHANGED PAYEVENT TO: {sale.Identifier}");
        }
    }

    /// <summary>
    /// Deletes the player prefs as well, unlike a switch to a linked garden. The scene is reloaded
    /// after a short delay and without saving, since a save would bring back what was just deleted.
    /// </summary>
    private static void DeleteSaveGame()
    {
        GameManager.SaveModule.DeleteSaveGame(deletePlayerPrefs: true);
        GameManager.Instance.After(ReloadDelay, () => GameManager.Instance.ReloadScene(save: false));
    }
}
