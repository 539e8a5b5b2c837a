/*
 * Gives the decoration popups two building blocks. PieceFacts shows one piece and sends children
 * added later below its figures. AmountChooser keeps a number within a limit: the buttons and the
 * text field all end in Choose, which clamps the number, writes it to the field and calls the
 * owner back. Its owner must call Reset first, as that sets the limit.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Sound;

namespace Fernhollow.Game.Park.Decorations;

/// <summary>A piece's picture beside its name, popularity, size and one amount. Children go below those.</summary>
public sealed class PieceFacts : Split
{
    private readonly Image _picture = new Image().Sized(GameSettings.Current.Landscape ? 400 : 320);
    private readonly Label _name = new(TextStyle.Heading);
    private readonly IconAmount _popularity = Fact(ParkArt.Heart), _size = Fact(ParkArt.Land), _amount = Fact(ParkArt.Store);
    private readonly Section _facts = new();

    public PieceFacts()
    {
        // Both halves are attached with SetParent because Adopt sends added children into _facts,
        // which would otherwise be put into itself.
        new Spotlight(GameSettings.Current.Landscape ? 520 : 420) { _picture }.SetParent(this);
        _facts.With(_name, new Row { Spacing = Gap.Large, Children = [_popularity, _size, _amount] }).SetParent(this);
    }

    public void Show(ParkPiece piece, string amount)
    {
        _picture.Sprite = piece.Data.DecorationIcon;
        _name.Text = piece.Data.TranslatedName;
        _popularity.Label.Text = $"{piece.Data.Popularity}";
        _size.Label.Text = $"{piece.Data.Width} x {piece.Data.Height}";
        _amount.Label.Text = amount;
    }

    protected override void Adopt(Node child) => _facts.Add(child);

    private static IconAmount Fact(Sprite picture)
    {
        var fact = new IconAmount(style: TextStyle.Strong);
        fact.Icon.Sprite = picture;
        return fact;
    }
}

/// <summary>An amount to type, or to step up and down, from 1 to a limit.</summary>
public sealed class AmountChooser : ListRow
{
    private const int Digits = 3;

    private readonly Action _changed;
    /// <summary>
    /// Stays 0 until Reset, and Choose turns every amount into 0 as long as it does.
    /// </summary>
    private int _most;

    public AmountChooser(Action changed)
    {
        _changed = changed;
        this.With(new Label(TextStyle.Body, "Amount").Left().Grow(), DecreaseButton, InputField, IncreaseButton);
        DecreaseButton.Sounds(SoundName.ButtonArrow).Clicked.Add(() => Choose(Amount - 1));
        IncreaseButton.Sounds(SoundName.ButtonArrow).Clicked.Add(() => Choose(Amount + 1));
        InputField.ValueChanged.Add(HandleInput);
        // Writes the amount back when editing ends, which fills a field that HandleInput had left
        // empty.
        InputField.EditEnded.Add(_ => Choose(Amount));
    }

    public int Amount { get; private set; }

    public TextField InputField { get; } = new TextField().ForAmounts(Digits).Wide(260);

    public IconButton DecreaseButton { get; } = new(KitArt.Minus, side: 120);

    public IconButton IncreaseButton { get; } = new(KitArt.Plus, side: 120);

    /// <summary>Starts again from 1.</summary>
    /// <param name="most">Null for as many as the field can hold.</param>
    public void Reset(int? most)
    {
        // Three digits hold at most 10³ - 1 = 999. So null gives 999, 5 stays 5 and 0 stays 0.
        _most = Math.Min(most ?? int.MaxValue, (int)Math.Pow(10, Digits) - 1);
        Choose(1);
    }

    private void HandleInput(string typed)
    {
        // Text that is no whole number counts as 0, which Choose raises to 1. With a limit of 20,
        // typing 50 gives 20.
        Choose(int.TryParse(typed, out var amount) ? amount : 0);
        if (typed == "")
        {
            // The player is about to type another number, which must not land behind a 1.
            InputField.SetTextWithoutNotify("");
        }
    }

    private void Choose(int amount)
    {
        // The limit is applied last, so a limit of 0 gives 0. Math.Clamp would throw there, its
        // minimum being above its maximum.
        Amount = Math.Min(Math.Max(amount, 1), _most);
        // Without notice, or the field would report the change and call HandleInput again.
        InputField.SetTextWithoutNotify($"{Amount}");
        _changed();
    }
}
