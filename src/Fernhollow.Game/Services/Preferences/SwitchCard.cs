/*
 * Stacks switches under a heading and reports a change to the caller as a plain bool.
 */
using Fernhollow.Game.Ui.Selection;

namespace Fernhollow.Game.Services.Preferences;

/// <summary>A card of switches under a heading.</summary>
internal sealed class SwitchCard : Card
{
    public SwitchCard(string headingKey)
    {
        StretchChildren = true;
        Add(new Label(TextStyle.Heading, headingKey).Left());
    }

    public ToggleEntry AddSwitch(string caption, string iconName, bool isOn, Action<bool> switched)
    {
        // Made before its callback, which reads the position at the moment of the switch, not the
        // isOn of the start.
        var entry = Add(new ToggleEntry());
        entry.SetToggle(() => switched(entry.IsOn), caption, Art.Get($"MainElementsAtlas/{iconName}"), isOn);
        return entry;
    }
}
