/*
 * Builds the names for the healer's goods, the favours and the garden's wanderers. Herbs,
 * medicines, boosters, sicknesses and favours come from configuration rows, while the wandering
 * figures come from the game's own lists.
 */
using Fernhollow.Game.Dwarves.Wanderers;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Tests.Content.Features;

/// <summary>The healer's herbs, medicines and patients, the favours, and those who wander through the garden.</summary>
internal sealed class DwarfNeeds : DataNeeds
{
    /// <summary>
    /// Listed by hand, so a NeededType member gets its swap and give texts only if it stands here.
    /// </summary>
    private static readonly NeededType[] s_favourNeeds =
    [
        NeededType.Currency, NeededType.PremiumPlantLicense, NeededType.Product, NeededType.Offer, NeededType.WaitTime, NeededType.VideoAd,
        NeededType.Level,
    ];

    /// <summary>
    /// A favour whose Reward() is null is dropped by OfType and asks for no text.
    /// </summary>
    protected override IEnumerable<string> Texts =>
    [
        .. Config.Herbs.Keys.Select(id => $"HerbName_{id}"),
        .. Config.Medicine.Keys.Select(id => $"MedicineName_{id}"),
        .. Config.HospitalBooster.Values.Select(booster => $"hospital_booster_description_{booster.BoosterType}"),
        .. Config.DwarvenFavour.Values.Select(favour => favour.Reward()).OfType<RewardItem>()
            .Select(gift => $"dwarffavour_get_{gift.Type}"),
        .. s_favourNeeds.SelectMany(need => new[] { $"dwarffavour_swap_{need}", $"dwarffavour_give_{need}" }),
    ];

    /// <summary>
    /// Each herb needs five sprites: one icon by Name, one by Id, and the stages _01 to _03.
    /// </summary>
    protected override IEnumerable<string> Sprites =>
    [
        "Scenery/Herbs",
        .. Config.Herbs.Values.SelectMany(herb => new[] { $"ProductAtlas/Icon_{herb.Name}", $"DwarfHealer/icon_Herb_{herb.Id}" }),
        .. Config.Herbs.Values.SelectMany(herb => Enumerable.Range(1, 3).Select(stage => $"Garden_Herbs/{herb.Name}_0{stage}")),
        .. Config.Medicine.Values.Select(medicine => $"Medicine/icon_{medicine.Name}"),
        .. Config.HospitalBooster.Values.Select(booster => $"DwarfHealer/Icon_{booster.Name}"),
        .. Config.Sickness.Values.Select(sickness => $"Symptoms/{sickness.Name}"),
    ];

    /// <summary>
    /// Default spawn objects use the rig Critter and the others Wanderer. The signs pass no
    /// animation, so only their skins are asked for.
    /// </summary>
    protected override IEnumerable<Need> Figures =>
    [
        .. SpawnObject.All.SelectMany(kind =>
            FigureOf(kind.ObjectType == SpawnObjectType.Default ? "Critter" : "Wanderer", kind.SkinName, kind.AnimationName)),
        .. RandomPremiumDwarf.Signs.SelectMany(discount => FigureOf("Wanderer", $"_SpecialOffer-{discount}")),
    ];
}
