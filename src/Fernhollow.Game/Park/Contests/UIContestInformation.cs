/*
 * Shows a contest's emblem and three paragraphs of rules in a dialog. The nodes are made once with
 * the screen, and OnOpened fills them from the contest in the popup's data, so the same layout
 * serves each kind.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Park.Contests;

/// <summary>The contest whose rules are to be told.</summary>
public sealed record ContestInformationPopUpData(DataParkContest Contest) : IPopupData;

/// <summary>The rules of one kind of contest, in three paragraphs.</summary>
[Path("ParkEvent/UIContestInformation")]
public sealed class UIContestInformation : Screen<ContestInformationPopUpData>
{
    /// <summary>
    /// The orientation is read when the field is initialised, so a later turn of the device does
    /// not resize the icon.
    /// </summary>
    private readonly Icon _icon = new(Landscape ? IconSize.Huge : IconSize.Large);
    private readonly Label _upper = Paragraph(), _middle = Paragraph(), _lower = Paragraph();
    private readonly TextButton _okay = new("okay");

    protected override Node Build() => new Dialog("ParkContest_Information_header")
    {
        new Split { new Spotlight(Landscape ? 520 : 340) { _icon }, new Section { _upper, new Divider(), _middle, new Divider(), _lower } },
        new ButtonRow { _okay },
    };

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _okay.Clicked.Add(OnClickClose);
    }

    protected override void OnOpened()
    {
        var kind = Data.Contest.ContestType;
        _icon.Sprite = Data.Contest.Emblem;
        // The name of the enum member is part of the translation key: park gives
        // ParkContest_Information_upper_park. Renaming a member, or adding one, needs matching
        // keys for all three paragraphs.
        _upper.Text = $"ParkContest_Information_upper_{kind}".Translate();
        _middle.Text = $"ParkContest_Information_middle_{kind}".Translate();
        _lower.Text = $"ParkContest_Information_lower_{kind}".Translate();
    }

    /// <summary>
    /// Static because field initialisers call it, and those cannot use instance methods.
    /// </summary>
    private static Label Paragraph() => new Label(TextStyle.Body).Left();
}
