/*
 * Hands a dwarf and a sale advert to the announcements, starting from StartAdverts when the store
 * reports ready. The dwarf waits for a timer alone, while a running sale first asks the server for
 * its picture and colour, downloads the picture and then waits a few seconds more. Both pass a
 * condition along with the action that opens the screen, so level, dates and offers are judged
 * when that condition runs, not when the advert is added.
 */
using Fernhollow.Foundation.Payment.Server;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Premium.Adverts;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Payment;

// The two screens that advertise by themselves once the store is ready: the running sale, and a special dwarf.
public sealed partial class PaymentManager
{
    private const string PremiumDwarfBlob = "PremiumDwarfData";
    private const int AdvertLevel = 5, LastPhaseDays = 7, DwarfDelaySeconds = 6, SaleDelaySeconds = 3;

    private static DateTime Today => Time.Clock.GetLocalNow().Date;

    /// <summary>
    /// Exactly 7 days left still counts as the last phase, 7 days and an hour does not; an end
    /// already past counts too.
    /// </summary>
    private static bool IsInLastPhase(DateTime end) => (end - Now).TotalDays <= LastPhaseDays;

    // A dwarf is of no use without his place of work.
    private static bool IsOnOffer(PremiumProductType dwarf, FeatureType workplace) => FeatureManager.IsUnlocked(workplace)
        && SpecialDwarfs.Offers.Exists(offer => offer.Products[0].Type == dwarf && SpecialDwarfs.IsAdvertised(offer));

    private void StartAdverts()
    {
        Backend.AddTimeCheck(AnnounceDwarf, DwarfDelaySeconds, repeat: false);
        if (Service.CurrentEvent is { } sale)
        {
            var phase = IsInLastPhase(sale.End) ? PayEventPopUpRequestData.EndPhase : PayEventPopUpRequestData.StartPhase;
            LoadPayPopUp(sale, phase);
        }
    }

    private void LoadPayPopUp(PaymentEventData sale, string phase) => Backend.Post(
        ApiCalls_Payment.PayPopUps,
        new(sale.Identifier + phase),
        answer => StartRoutine(DownloadSalePicture(answer)),
        _ =>
        {
            // A clock that was set meanwhile has left the sale behind, and its picture with it.
            if (sale.Start <= Now && Now <= sale.End)
            {
                Log.Error("Type:PayPopUpFail");
            }
        });

    private IEnumerator<Wait> DownloadSalePicture(PayEventPopUpResponseData sale)
    {
        using var request = WebRequest.Get(sale.ImagePath);
        yield return request.Send();
        // A failed download leaves the texture null and the sale is announced all the same.
        var texture = request is { Succeeded: true, Data: { } bytes } ? Texture.Decode(bytes, sale.Identifier) : null;
        Backend.AddTimeCheck(() => AnnounceSale(sale.Color, texture), SaleDelaySeconds, repeat: false);
    }

    private void AnnounceSale(string color, Texture? texture)
    {
        // Asked again, since the sale may have ended during the request, the download and the
        // delay.
        if (Service.CurrentEvent is { } sale)
        {
            Announcements.Instance.Add(
                Occasion.Offer, nameof(UIFullscreenPopUp), () => User.Level >= AdvertLevel && sale.End > Now, () =>
                    GameManager.OpenPopup<UIFullscreenPopUp>(
                        new FullscreenPopUpData(sale.Start, sale.End, color, texture, IsInLastPhase(sale.End))));
        }
    }

    private void AnnounceDwarf()
    {
        // Shared by the condition and the opening action: IsWanted fills them in, so it has to run
        // before the screen opens, or the choice falls to the ranger whatever is on offer.
        var (conductor, ranger) = (false, false);
        Announcements.Instance.Add(Occasion.Offer, nameof(UIPremiumDwarfPopup), IsWanted, () =>
        {
            var dwarf = conductor && (!ranger || Chance.Range(0, 2) == 0) ? PremiumDwarfType.Conductor : PremiumDwarfType.ParkRanger;
            GameManager.OpenPopup<UIPremiumDwarfPopup>(new PremiumDwarfPopUpData(dwarf));
            Backend.SetSaveData(PremiumDwarfBlob, new PremiumDwarfSaveData(DateTime.SpecifyKind(Today, DateTimeKind.Utc)));
        });

        bool IsWanted()
        {
            conductor = IsOnOffer(PremiumProductType.Dirigent, FeatureType.MonsterHouse);
            ranger = IsOnOffer(PremiumProductType.ParkRanger, FeatureType.Park);
            // The day is saved only when the screen opens, so an advert that was not shown may
            // still come that day. With no save yet the comparison with null is false, and the
            // dwarf is wanted.
            return (conductor || ranger) && User.Level >= AdvertLevel
                && !(Backend.GetSavedData<PremiumDwarfSaveData>(PremiumDwarfBlob)?.LastOpened.Date >= Today);
        }
    }

    /// <param name="LastOpened">A day of the device's calendar. It is marked as UTC only so that storing it cannot shift it.</param>
    private sealed record PremiumDwarfSaveData(DateTime LastOpened);
}
