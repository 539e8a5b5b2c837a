/*
 * Shows what a special dwarf offers and buys the package named in the popup's data. Build lays out
 * the parts that the virtual members supply, Initialize wires the button, and OnOpened shows it
 * only if the store has a price. The derived screens replace picture, text and title but share the
 * purchase; SpecialDwarfs.OpenInformation opens each as a UIConductorDwarfInformation, so they
 * have to derive from it.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Premium.Adverts;

/// <summary>The package that a special dwarf comes with.</summary>
public sealed record SpecialDwarfPopupData(string PackageName) : IPopupData;

/// <summary>Explains the conductor and sells his package. The screens of the other special dwarfs differ only in what they show.</summary>
public class UIConductorDwarfInformation : Screen<SpecialDwarfPopupData>
{
    private readonly TextButton _okayButton = new() { Name = "Buy" };

    protected virtual RewardType Dwarf => RewardType.Dirigent;

    protected virtual Label Description => new(TextStyle.Body, "premiumdwarf_description_Conductor");

    protected virtual Dialog Frame => new("conductor_dwarf_title");

    protected override Node Build() => Frame.WithRibbon(Palette.Blue).With(
        new Split
        {
            new Spotlight { new Icon(IconSize.Huge, SpecialDwarfs.PictureOf(Dwarf)) },
            new Section { Description, new Label(TextStyle.Hint, "SpecialDwarf_Terms") },
        },
        new ButtonRow { _okayButton });

    protected override void Initialize()
    {
        AddCloseButtonSound();
        // Data is read at the click and not here, so the package bought is that of the data held
        // then.
        _okayButton.Clicked.Add(() => PaymentManager.Instance.Purchase(Data.PackageName));
    }

    protected override void OnOpened()
    {
        // Null if the payment manager is not ready or gives no price; the button is then hidden
        // until the screen is opened again, since nothing else here looks the price up.
        var price = PaymentManager.Instance.Initialized ? PaymentManager.Instance.GetStorePrice(Data.PackageName) : null;
        (_okayButton.Active, _okayButton.Text) = (price is not null, price?.Text ?? "");
    }
}

/// <summary>Explains and sells the park ranger.</summary>
public sealed class UIParkRangerDwarfInformation : UIConductorDwarfInformation
{
    protected override RewardType Dwarf => RewardType.ParkRanger;

    protected override Label Description => new(TextStyle.Body, "premiumdwarf_description_ParkRanger");

    protected override Dialog Frame => new("parkranger_dwarf_title");
}

/// <summary>Explains and sells the beekeeper.</summary>
public sealed class UIBeeKeeperDwarfInformation : UIConductorDwarfInformation
{
    protected override RewardType Dwarf => RewardType.Beekeeper;

    protected override Label Description => new(TextStyle.Body, "SpecialDwarf_Beekeeper");

    protected override Dialog Frame => new("beekeeper_dwarf_title");
}

/// <summary>Explains and sells all three.</summary>
public sealed class UITripleDwarfInformation : UIConductorDwarfInformation
{
    /// <summary>
    /// SpecialDwarfs.KindOf gives this value for an offer that is not a single one of the three
    /// dwarfs.
    /// </summary>
    protected override RewardType Dwarf => RewardType.SpecialDwarfTrio;

    protected override Label Description => new(TextStyle.Body, "SpecialDwarf_Trio");

    protected override Dialog Frame => new("trio_dwarf_title");
}
