/*
 * Describes the switches of the settings screen as data. UISettings walks through the list, reads
 * the starting position of each switch with Read and passes a change on through Write. Both get
 * the settings as an argument, so the static list holds no player's data.
 */
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Services.Preferences;

/// <summary>One switch of the settings screen: its caption, its picture and the setting behind it.</summary>
internal sealed record SettingToggle(string Key, string IconName, Func<Settings, bool> Read, Action<Settings, bool> Write)
{
    public const string ReminderIcon = "icon_notifications";

    /// <summary>
    /// Switches appear in this order. The one for push notifications is reversed in both
    /// directions, because the setting says what is disabled: switching it on stores false, which
    /// Read turns back into true.
    /// </summary>
    public static IReadOnlyList<SettingToggle> All { get; } =
    [
        new("settings_sounds", "icon_sounds", s => s.SoundsActive, (s, on) => s.SoundsActive = on),
        new("settings_push_notifications", ReminderIcon, s => !s.DisableNotifications, (s, on) => s.DisableNotifications = !on),
        new("settings_music", "icon_music", s => s.MusicActive, (s, on) => s.MusicActive = on),
        new("settings_change_product_on_harvest", "icon_undo", s => s.ChangeProductOnHarvest, (s, on) => s.ChangeProductOnHarvest = on),
        new("settings_musiclayer", "icon_music", s => s.MultiLayerActive, (s, on) => s.MultiLayerActive = on),
        new("settings_performancemode", "icon_Lock", s => s.PerformanceMode, (s, on) => s.PerformanceMode = on),
        new(
            "settings_savelastplantedproductpergarden",
            "icon_anpflanzen",
            s => s.UseLastPlantedProduct,
            (s, on) => s.UseLastPlantedProduct = on),
    ];
}
