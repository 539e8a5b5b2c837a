/*
 * Asks for consent purpose by purpose and stores the answer. OpenOnCheck either opens the dialog
 * or raises Finished at once, while Open can also be called directly to change an earlier answer.
 * Both answering buttons end in Answer, which writes to StoredConsent, hides the node and raises
 * Finished last, so a listener already finds the new answer.
 */
using Fernhollow.Foundation.Consent;
using Fernhollow.Foundation.Consent.Bridges;
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Services.Consent;

/// <summary>The desktop's consent layer: a tick for each purpose. It opens by itself once, where the region asks for consent.</summary>
public sealed class ConsentDialog : Node, IConsentLayer
{
    /// <summary>
    /// Filled by Build and kept from then on, so an empty dictionary tells Open that the dialog has
    /// yet to be built.
    /// </summary>
    private readonly Dictionary<ConsentType, CheckBox> _purposes = [];

    public event Action? Finished;

    public void OpenOnCheck()
    {
        // Where no consent is asked for, everything is granted unseen, but only if nothing is
        // stored, so that an earlier answer is not overwritten.
        if (!DeviceRegion.RequiresConsent && !StoredConsent.Exists)
        {
            StoredConsent.Write(StoredConsent.CreateUniformGoogleConsentDictionary(ConsentStatus.GRANTED), gdprApplies: false);
        }

        // What was noted without asking, or answered under other rules, does not do for a region that asks.
        if (DeviceRegion.RequiresConsent && !(StoredConsent.Exists && StoredConsent.GdprApplies))
        {
            Open();
        }
        else
        {
            Finished?.Invoke();
        }
    }

    public void Open()
    {
        if (_purposes.Count == 0)
        {
            this.Presenting(Build());
        }

        var stored = StoredConsent.Purposes;
        foreach (var (purpose, box) in _purposes)
        {
            // A purpose without a stored status counts as DENIED, so its box starts without a
            // tick.
            box.IsOn = stored.GetValueOrDefault(purpose, ConsentStatus.DENIED) == ConsentStatus.GRANTED;
        }

        Active = true;
    }

    private Dialog Build()
    {
        var choices = new Panel(Plate.Card) { StretchChildren = true };
        // Each value of the enum gets a box, so a new purpose needs a text under Consent_ followed
        // by its name.
        foreach (var purpose in Enum.GetValues<ConsentType>())
        {
            _purposes[purpose] = choices.Add(new CheckBox($"Consent_{purpose}"));
        }

        var save = new TextButton("Consent_Save", ButtonStyle.Blue);
        var allowAll = new TextButton("Consent_AllowAll");
        var privacy = new LinkButton("Button_Privacy");
        save.Clicked.Add(() => Answer(box => box.IsOn));
        // Grants everything whatever the boxes show and leaves them as they are; the next Open
        // sets them from the store.
        allowAll.Clicked.Add(() => Answer(_ => true));
        privacy.Clicked.Add(() => WebPages.Open(Pages.Privacy));
        return new Dialog("Consent_Header")
        {
            new Split
            {
                new Column { new Spotlight { new Icon(IconSize.Huge, Art.Get("Services/gate")) }, privacy },
                new Section { new Label(TextStyle.Small, "Consent_Description"), choices },
            },
            new ButtonRow { save, allowAll },
        }.WithoutCloseButton();
    }

    private void Answer(Func<CheckBox, bool> isGranted)
    {
        // A refused purpose is written as DENIED and not left out.
        var answer = _purposes.ToDictionary(
            entry => entry.Key, entry => isGranted(entry.Value) ? ConsentStatus.GRANTED : ConsentStatus.DENIED);
        // The second value records whether the answer was given under a region that asks, which
        // OpenOnCheck later reads as GdprApplies.
        StoredConsent.Write(answer, DeviceRegion.RequiresConsent);
        Active = false;
        Finished?.Invoke();
    }
}
