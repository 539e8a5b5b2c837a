/*
 * Shows the parts of one decoration and lets the player merge or sell them. UIDecorationParts
 * opens one of two popups, which send the request through AwaitAnswerTo. Success raises an event
 * on which the popup shows a flying text and closes after a second; failure only ends the wait.
 * PartsScreen supplies the ticket balance, the piece's facts and the parts bar, and fills them at
 * each opening.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Park.Decorations;

/// <summary>The parts of one decoration, with the ways to complete it and to sell them.</summary>
public sealed class UIDecorationParts : PartsScreen
{
    public TextButton SellButton { get; } = new("DecorationParts_Sell", ButtonStyle.Orange);

    public TextButton CompleteButton { get; } = new("DecorationParts_Complete");

    protected override Node Build() => Frame("DecorationParts_Header", SellButton, CompleteButton);

    protected override void Initialize()
    {
        base.Initialize();
        SellButton.Clicked.Add(() => GameManager.OpenPopup<UIDecorationPartsSell>(Data));
        CompleteButton.Clicked.Add(() => GameManager.OpenPopup<UIDecorationPartsComplete>(Data));
        // The counts here are not refilled after a merge or a sale. This screen closes on the same
        // events as the popup it opened.
        Backend.EventMergeParts += CloseSoon;
        Backend.EventSell += CloseSoon;
    }
}

/// <summary>Turns parts into a whole decoration, with tickets for those that are missing.</summary>
public sealed class UIDecorationPartsComplete : PartsScreen
{
    private readonly Label _description = new(TextStyle.Body);

    public TextButton CompleteButton { get; } = new(icon: SpriteService.IconOf(CurrencyIds.DecorationTickets)) { Name = "Complete" };

    protected override Node Build() => Frame("DecorationParts_Header", CompleteButton);

    protected override void Initialize()
    {
        base.Initialize();
        Facts.Add(_description);
        CompleteButton.Clicked.Add(() => AwaitAnswerTo(() => Backend.Merge(Data)));
        // A merge yields one whole piece however many parts went into it, hence the fixed 1.
        Backend.EventMergeParts += () => Celebrate(1, Data.Data.DecorationIcon);
        Backend.EventMergePartsFail += _ => StopAwaiting();
    }

    protected override void OnOpened()
    {
        base.OnOpened();
        // The player must hold CompletionPrice tickets. While parts are lacking, the button shows
        // that price beside the ticket icon; with a full set the icon goes and a text takes its
        // place.
        CompleteButton.Enabled = GameManager.User.HasCurrency(CurrencyIds.DecorationTickets, Data.CompletionPrice);
        CompleteButton.Icon.Active = Data.LacksParts;
        (CompleteButton.Text, _description.Text) = Data.LacksParts
            ? ($"{Data.CompletionPrice}", "DecorationParts_Complete_Description_Missing".Translate())
            : ("DecorationParts_Complete".Translate(), "DecorationParts_Complete_Description".Translate());
    }
}

/// <summary>Sells parts for tickets.</summary>
public sealed class UIDecorationPartsSell : PartsScreen
{
    private readonly IconAmount _total = new(CurrencyIds.DecorationTickets);

    /// <summary>
    /// The callback reads Data through Tickets, so it must not run before the screen has its piece.
    /// Building the chooser does not call it; the first call comes from Reset in OnOpened.
    /// </summary>
    public UIDecorationPartsSell() => Chooser = new AmountChooser(() => _total.Label.Text = CurrencyHelper.GetAmountFormated(Tickets));

    public AmountChooser Chooser { get; }

    public TextButton SellButton { get; } = new("DecorationParts_Sell", ButtonStyle.Orange);

    /// <summary>
    /// Worked out anew at each reading: 4 parts at a scrap value of 5 give 20 tickets.
    /// </summary>
    private int Tickets => Chooser.Amount * Data.Data.MetaCurrencyAmountScrap;

    protected override Node Build() => Frame("DecorationParts_Sell_Header", _total, SellButton);

    protected override void Initialize()
    {
        base.Initialize();
        Facts.With(new Label(TextStyle.Body, "DecorationParts_Sell_Description"), Chooser);
        SellButton.Clicked.Add(() => AwaitAnswerTo(() => Backend.Sell(Data, Chooser.Amount)));
        // Tickets is read when the answer arrives, so the text shown depends on the chooser still
        // holding the amount that was sent.
        Backend.EventSell += () => Celebrate(Tickets, SpriteService.IconOf(CurrencyIds.DecorationTickets));
        Backend.EventSellFail += _ => StopAwaiting();
    }

    protected override void OnOpened()
    {
        base.OnOpened();
        // The limit is the number of parts held. With none, Choose ends at Math.Min(1, 0) = 0, and
        // the sell button below is disabled.
        Chooser.Reset(Data.PartsHeld);
        SellButton.Enabled = Chooser.Amount > 0;
    }
}

/// <summary>What the three screens about a decoration's parts share: tickets, piece and bar, and closing after an answer.</summary>
public abstract class PartsScreen : Screen<ParkPiece>
{
    private const float CloseSeconds = 1;

    private readonly CurrencyInfoPart _balances = new();
    private readonly PartsBar _parts = new();

    protected static SubModule_Park Backend => SubModule_Park.Instance;

    protected PieceFacts Facts { get; } = new();

    /// <summary>
    /// The bar goes inside Facts, below the name and the figures, and the buttons given as foot
    /// share the last row.
    /// </summary>
    protected Dialog Frame(string titleKey, params Node[] foot) =>
        new(titleKey) { _balances, Facts.With(_parts), new ButtonRow().With(foot) };

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _balances.AddCurrencies(CurrencyIds.DecorationTickets);
    }

    protected override void OnOpened()
    {
        // The shop maximum appears only if it is above 0: 2 stored with a maximum of 5 reads "2 /
        // 5", otherwise just "2".
        Facts.Show(Data, Data.Data.BasicMaxShopAmount > 0 ? $"{Data.Stored} / {Data.Data.BasicMaxShopAmount}" : $"{Data.Stored}");
        _parts.Show(Data);
    }

    protected void Celebrate(int amount, Sprite? picture)
    {
        FlyingTextService.Instance.SpawnFlyingText($"+ {CurrencyHelper.GetAmountFormated(amount)}", this, sprite: picture);
        CloseSoon();
    }

    /// <summary>
    /// The second before CloseOnAnswer leaves the flying text time to be seen over the open screen.
    /// </summary>
    protected void CloseSoon() => After(CloseSeconds, CloseOnAnswer);
}
