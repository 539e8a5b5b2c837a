namespace Fernhollow.Engine.Controls;

/// <summary>A button that is on or off, and that a click switches.</summary>
public class Toggle : Button
{
    private bool _isOn;

    /// <summary>Every real change is reported at once, also one made by code.</summary>
    public bool IsOn
    {
        get => _isOn;
        set => Switch(value, notify: true);
    }

    public Listeners<bool> ValueChanged { get; } = new();

    public ToggleGroup? Group
    {
        get;
        set
        {
            field?.Members.Remove(this);
            field = value;
            value?.Members.Add(this);
            SwitchOthersOff(notify: true);
        }
    }

    public void SetIsOnWithoutNotify(bool on) => Switch(on, notify: false);

    /// <summary>Where a subclass shows <see cref="IsOn"/>.</summary>
    protected virtual void OnSwitched() { }

    protected override void OnClicked() => IsOn = !IsOn || Group is not null;

    protected override void OnDestroy() => Group = null;

    private void Switch(bool on, bool notify)
    {
        if (!Change(ref _isOn, on))
        {
            return;
        }

        SwitchOthersOff(notify);
        OnSwitched();
        if (notify)
        {
            ValueChanged.Invoke(on);
        }
    }

    private void SwitchOthersOff(bool notify)
    {
        if (_isOn)
        {
            Group?.Members.FindAll(other => other != this).ForEach(other => other.Switch(false, notify));
        }
    }
}

/// <summary>Toggles of which at most one is on. A click cannot switch that one off.</summary>
public sealed class ToggleGroup
{
    internal List<Toggle> Members { get; } = [];
}
