/*
 * Supplies the consent service with its age view, through Create as a factory and Texts as the
 * language asset. Create first makes the controls that the view knows by name, then arranges those
 * same controls in a dialog. Question and refusal are separate sections there, so that the view
 * can address each as a whole.
 */
using Fernhollow.Foundation.Consent.Age;
using Fernhollow.Foundation.Languages;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Services.Consent;

/// <summary>The look and the texts of the age view.</summary>
public static class AgeTemplate
{
    private const int AgeDigits = 3;

    /// <summary>
    /// The same entry is passed below both by itself and for English, so both lead to the same
    /// keys.
    /// </summary>
    private static readonly SDKLanguageHelper.LanguageEntry s_texts =
        new("Age_Question", "Age_Placeholder", "Age_Refusal", "Age_Privacy", "btn_ok");

    public static PopupLanguageAsset Texts { get; } = new(s_texts, [new(SystemLanguage.English, s_texts)]);

    public static AgeVerificationView Create()
    {
        var (question, refusal) = (new Section(), new Section());
        var view = new AgeVerificationView
        {
            TxtLabel = new Label(TextStyle.Heading),
            TxtResponse = new Label(TextStyle.Body),
            TxtDataPrivacy = new Label(TextStyle.Hint),
            InpAge = new TextField().ForAmounts(AgeDigits).Wide(360),
            BtnConfirmAge = new TextButton(),
            BtnResponseOk = new TextButton(),
            ViewQuestion = question,
            ViewResponse = refusal,
        };
        // The sections went into the view empty and are filled only now, because their children
        // are the controls made in its initializer.
        question.With(view.TxtLabel, new ButtonRow { view.InpAge, view.BtnConfirmAge }.AtLeast(height: 180), view.TxtDataPrivacy);
        refusal.With(view.TxtResponse, new ButtonRow { view.BtnResponseOk });
        return view.Presenting(new Dialog("Age_Header")
        {
            new Split { new Spotlight { new Icon(IconSize.Huge, Art.Get("Services/cake")) }, new Section { question, refusal } },
        }.WithoutCloseButton());
    }
}
