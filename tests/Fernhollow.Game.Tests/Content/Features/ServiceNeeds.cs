/*
 * Builds texts for consent, reminder settings, ratings and the portal, and sprites for avatars.
 */
using Fernhollow.Foundation.Consent;
using Fernhollow.Game.Services.Reminders;

namespace Fernhollow.Game.Tests.Content.Features;

/// <summary>Avatars, consent, reminders, the rating and the portal.</summary>
internal sealed class ServiceNeeds : DataNeeds
{
    /// <summary>
    /// Range(0, 6) covers ratings of 0 to 5 stars. Portal keys come from the property names of
    /// PortalLanguageEntry, so renaming a property changes the text asked for.
    /// </summary>
    protected override IEnumerable<string> Texts =>
    [
        .. Enum.GetNames<ConsentType>().Select(purpose => $"Consent_{purpose}"),
        .. Enum.GetNames<NotificationTypes>().Select(kind => $"settings_pushnotification_{kind}"),
        .. Enumerable.Range(0, 6).Select(stars => $"Description_Rating_{stars}Star"),
        .. typeof(Foundation.Portal.PortalLanguageEntry).GetProperties().Select(text => $"Portal_{text.Name}"),
    ];

    /// <summary>
    /// An avatar's three layers share one atlas.
    /// </summary>
    protected override IEnumerable<string> Sprites =>
    [
        .. Config.Avatars.Values.SelectMany(avatar => (string[])[avatar.AvatarImage, avatar.BorderImage, avatar.BackgroundImage])
            .Select(name => $"AvatarAtlas/{name}"),
    ];
}
