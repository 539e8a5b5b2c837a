using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Premium.Adverts;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Payment;

// The two screens that advertise by themselves once the store is ready: the running sale, and a special dwarf.
public sealed partial class PaymentManager
{
    private const string PremiumDwarfBlob = "PremiumDwarfData";
    private const int AdvertLevel = 5, LastPhaseDays = 7, DwarfDelaySeconds = 6, SaleDelaySeconds = 3, RestSeconds = 2, PauseMinutes = 5;

    private DateTime _pauseEnd;

    private static DateTime Today => Time.Clock.GetLocalNow().Date;

    /// <summary>Whether a start's next advert may open now.</summary>
    public bool CanAdvertise => GameManager.Instance.Loaded && IsPlayerAtRest && Now >= _pauseEnd;

    /// <summary>Whether an offer may open by itself: in the midst of clicking it would take the next click.</summary>
    public static bool IsPlayerAtRest => GameManager.IsStageFree && Pointer.SecondsSincePress >= RestSeconds;

    /// <summary>Keeps the adverts back for a while, since another screen has just opened by itself.</summary>
    /// <remarks>After a long absence all of them are due at once, and the player has come to garden.</remarks>
    public void PauseAdverts() => _pauseEnd = Now.AddMinutes(PauseMinutes);

    private static bool IsInLastPhase(DateTime end) => (end - Now).TotalDays <= LastPhaseDays;

    // A dwarf is of no use without his place of work.
    private static bool IsOnOffer(PremiumProductType dwarf, FeatureType workplace) => FeatureManager.IsUnlocked(workplace)
        && SpecialDwarfs.Offers.Exists(offer => offer.Products[0].Type == dwarf && SpecialDwarfs.IsAdvertised(offer));

    private void StartAdverts()
    {
        Backend.AddTimeCheck(CheckForOpenPremiumDwarfPopup, DwarfDelaySeconds, repeat: false);
        if (Service.CurrentEvent is { } sale)
        {
            var phase = IsInLastPhase(sale.End) ? PayEventPopUpRequestData.EndPhase : PayEventPopUpRequestData.StartPhase;
            LoadPayPopUp(sale.Identifier + phase);
        }
    }

    private void LoadPayPopUp(string identifier) => Backend.Post(
        ApiCalls_Payment.PayPopUps,
        new(identifier),
        answer => StartRoutine(DownloadSalePicture(answer)),
        _ => Log.Error("Type:PayPopUpFail"));

    private IEnumerator<Wait> DownloadSalePicture(PayEventPopUpResponseData sale)
    {
        using var request = WebRequest.Get(sale.ImagePath);
        yield return request.Send();
        var texture = request is { Succeeded: true, Data: { } bytes } ? Texture.Decode(bytes, sale.Identifier) : null;
        Backend.AddTimeCheck(() => CheckForOpenPopUp(sale.Color, texture), SaleDelaySeconds, repeat: false);
    }

    private void CheckForOpenPopUp(string color, Texture? texture)
    {
        if (Service.CurrentEvent is not { } sale || User.Level < AdvertLevel || sale.End < Now)
        {
            return;
        }

        if (CanAdvertise)
        {
            GameManager.OpenPopup<UIFullscreenPopUp>(
                new FullscreenPopUpData(sale.Start, sale.End, color, texture, IsInLastPhase(sale.End)));
            PauseAdverts();
        }
        else
        {
            Backend.AddTimeCheck(() => CheckForOpenPopUp(color, texture), 1, repeat: false);
        }
    }

    private void CheckForOpenPremiumDwarfPopup()
    {
        if (User.Level < AdvertLevel || Backend.GetSavedData<PremiumDwarfSaveData>(PremiumDwarfBlob)?.LastOpened.Date >= Today)
        {
            return;
        }

        if (!CanAdvertise)
        {
            Backend.AddTimeCheck(CheckForOpenPremiumDwarfPopup, 1, repeat: false);
            return;
        }

        var conductor = IsOnOffer(PremiumProductType.Dirigent, FeatureType.MonsterHouse);
        var ranger = IsOnOffer(PremiumProductType.ParkRanger, FeatureType.Park);
        if (conductor || ranger)
        {
            var dwarf = conductor && (!ranger || Chance.Range(0, 2) == 0) ? PremiumDwarfType.Conductor : PremiumDwarfType.ParkRanger;
            GameManager.OpenPopup<UIPremiumDwarfPopup>(new PremiumDwarfPopUpData(dwarf));
            PauseAdverts();
            Backend.SetSaveData(PremiumDwarfBlob, new PremiumDwarfSaveData(DateTime.SpecifyKind(Today, DateTimeKind.Utc)));
        }
    }

    /// <param name="LastOpened">A day of the device's calendar. It is marked as UTC only so that storing it cannot shift it.</param>
    private sealed record PremiumDwarfSaveData(DateTime LastOpened);
}
