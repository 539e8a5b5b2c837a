using Fernhollow.Game.Core;

namespace Fernhollow.Game.Ui.Currency;

/// <summary>The player's balances of some currencies, side by side; they follow every change.</summary>
public sealed class CurrencyInfoPart : Row
{
    private readonly Dictionary<int, CurrencyEntry> _entries = [];
    private bool _left;

    public CurrencyInfoPart() => Spacing = Gap.Medium;

    /// <summary>Call it once the player has loaded, as a screen's set-up does.</summary>
    public void AddCurrencies(params IEnumerable<int> currencyIds)
    {
        var account = GameManager.SaveModule.SubModulePlayer;
        account.OnCurrencyChange -= HandleCurrencyChange;
        account.OnCurrencyChange += HandleCurrencyChange;
        WhenDestroyed(() => account.OnCurrencyChange -= HandleCurrencyChange);
        foreach (var id in currencyIds)
        {
            _entries.Add(id, new CurrencyEntry(ConfigManager.Config.Currencies[id].CurrencySprite));
            Add(_entries[id]);
        }

        Refresh();
    }

    public void Refresh()
    {
        foreach (var (id, entry) in _entries)
        {
            entry.CurrencyText.Text = CurrencyHelper.GetAmountFormated(GameManager.User.Money.GetValueOrDefault(id));
            entry.CurrencyText.Alignment = _left ? Anchor.Left : Anchor.Right;
        }
    }

    /// <summary>Sets the amounts against their pictures, in place of against the right edge.</summary>
    public void SetLeft()
    {
        _left = true;
        Refresh();
    }

    private void HandleCurrencyChange(int currencyId, long amount) => Refresh();
}

/// <summary>A currency's picture and an amount on a pill.</summary>
public sealed class CurrencyEntry : Pill
{
    public CurrencyEntry(Sprite? icon) => this.Wide(400).With(new Icon(IconSize.Tiny, icon), CurrencyText.Grow());

    public Label CurrencyText { get; } = new Label(TextStyle.Strong).OneLine().Right();
}
