/*
 * Fills a chat row from a private message or from a line of the guild's chat. Both SetMessage
 * overloads start with Begin, which sets side, date and report button and switches off the
 * optional parts, then choose icon, text and details, and finish through Show. A part that one
 * kind of message switches on must be switched off in Begin, or it would remain when the row is
 * filled again. The product icon has to be set before Show, which measures the text by the icons
 * that are active.
 */
using Fernhollow.Foundation.Languages;
using Fernhollow.Game.Community.Donations;
using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Trade.Contracts;
using Fernhollow.Game.Trade.Goods;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Core;
using Fernhollow.Model.Guild;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Community.People.Messages;

/// <summary>One bubble of a private or a guild chat: the partner's on the left, the player's own on the right.</summary>
public sealed partial class ChatEntry : Row
{
    private const string GuildGift = "guildmember_gift_received";

    public ChatEntry() => Build();

    public bool IsOwn { get; private set; }

    public void SetMessage(ConversationMessage message, Person partner)
    {
        Begin(message.Sender, message.SentDate, Conversation.ContentType, message.Id);
        // Narrows what Begin decided: messages from the system and messages with attachments
        // cannot be reported.
        ReportButton.Active &= !partner.IsSystem && message.Attachments is null;
        // The first matching case wins, so the order matters. The contest reward stands before the
        // general currency case, which would otherwise take a reward that holds currencies and
        // leave its other credits untold.
        switch (message.Attachments)
        {
            case { Market: { } sale }:
                Show(Art.Get("MainElementsAtlas/icon_markt"), message.Text.Translate(), Describe(sale));
                break;
            case { Relationship: not null }:
                ShowFriendRequest(message.Text, partner);
                break;
            case { Contract: { } contract }:
                ShowContract(message.Text, contract, partner);
                break;
            case { Gifthouse_coins: not null }:
                Show(SpriteService.IconOf(CurrencyIds.Premium), (IsOwn ? "gifthouse_coins_sent" : "gifthouse_coins_received").Translate());
                break;
            case { } earned when message.Text == GuildContestReward.Sent:
                Show(Art.Get("MainElementsAtlas/icon_contest_guild"), message.Text.Translate(), Describe(earned));
                break;
            case { Currencies: { } gift }:
                // Names the first amount alone, or 0 if the gift is empty. It is added only to the
                // translated guild gift text; other texts with currencies are shown as they came.
                var amount = $"\n{gift.Values.FirstOrDefault()} {"premiumshop_paymenttab".Translate()}!";
                Show(SpriteService.IconOf(CurrencyIds.Premium), message.Text == GuildGift ? GuildGift.Translate() + amount : message.Text);
                break;
            default:
                // Backslashes are taken out of plain text, so it\'s is shown as it's.
                Show(null, message.Text.Replace("\\", ""));
                break;
        }
    }

    /// <summary>Shows a line of the guild's chat.</summary>
    /// <param name="gift">The currencies that the author gave the other members, if the line tells of that.</param>
    public void SetMessage(string id, Person author, string text, DateTime created, Dictionary<int, int>? gift = null)
    {
        Begin(author.Id, created, "guild_chat", id);
        (_author.Active, _author.Text) = (true, author.Name);
        // Without a gift the pattern fails on null, and with an empty one on the default key 0, so
        // both are shown as plain text.
        if (gift?.FirstOrDefault() is { Key: > 0 and var currency, Value: var amount })
        {
            var name = $"currencyname_{currency}".Translate();
            var told = "guildmember_gift_guildmembercurrency".TranslateFormatted(author.Name, $"{amount} ", name);
            Show(SpriteService.IconOf(currency), told);
        }
        else
        {
            Show(null, text);
        }
    }

    /// <summary>
    /// Widened before multiplying, since 50,000 pieces at 50,000 make 2,500,000,000, which is more
    /// than an int holds.
    /// </summary>
    private static string Total(int price, int amount, int currency) =>
        $"{CurrencyHelper.GetAmountFormated((long)price * amount)} {CurrencyHelper.SpriteTag(currency)}";

    private static string Describe(ConversationAttachments earned) => string.Join("  ", earned.Credits().Select(part =>
    {
        var name = part.Type is RewardType.Currency ? CurrencyHelper.SpriteTag(part.Id) : Owners.All.LookOf(part.Type).Name(part.Id);
        return $"{CurrencyHelper.GetAmountFormated(part.Amount)} {name}";
    }));

    /// <summary>
    /// The details can hold sprite tags, so the user's name is escaped. It is also filled in last,
    /// so that a placeholder written in a name is not replaced in turn.
    /// </summary>
    private static string Describe(ConversationMarketAttachment sale) => "Conversation_MarketText".Translate()
        .Replace(
            "%%AMOUNT%%", $"{CurrencyHelper.GetAmountFormated(sale.ItemAmount)} {new MarketItem(sale.ItemType, sale.ItemId).SpriteTag}")
        .Replace("%%CURRENCY%%", Total(sale.PriceAmount, sale.ItemAmount, sale.PriceId))
        .Replace("%%NAME%%", RichText.Escape(sale.UserName));

    private static void OpenSimplePopUp(string contentType, string id) => GameManager.OpenPopup<UISimplePopup>(new SimplePopupData
    {
        HeaderTranslationTag = "Report_Message",
        DescriptionTranslationTag = "Report_Message_Description",
        AcceptTranslationTag = "Report_Message_Accept",
        DeclineTranslationTag = "Report_Message_Decline",
        CloseOnAccept = true,
        CloseOnDecline = true,
        AcceptAction = () => MessengerManager.Instance.ReportMessage(contentType, id),
    });

    private void Begin(string authorId, DateTime sent, string contentType, string id)
    {
        // Comes first, because the report button below depends on IsOwn.
        SetSide(isOwn: authorId == GameManager.User.Id);
        _author.Active = _product.Active = AttachmentButton.Active = false;
        _date.Text = TimeHelper.GetLocalText(sent, "g");
        // Reporting is offered for other people's messages, and only on a device set to German.
        ReportButton.Active = !IsOwn && LanguageHelper.DeviceLanguage == SystemLanguage.German;
        ReportButton.Clicked.Set(() => OpenSimplePopUp(contentType, id));
    }

    /// <param name="text">Shown literally.</param>
    /// <param name="details">May hold pictures.</param>
    private void Show(Sprite? icon, string text, string details = "")
    {
        _icon.Sprite = icon;
        _icon.Active = icon is not null;
        MessageText.Text = text;
        (_attachmentText.Text, _attachmentText.Active) = (details, details != "");
        // Has to follow the change of _icon.Active, from which the width is worked out.
        LimitText();
    }

    private void Offer(Action action)
    {
        AttachmentButton.Active = true;
        AttachmentButton.Clicked.Set(action);
    }

    private void ShowFriendRequest(string key, Person partner)
    {
        Show(Art.Get("MainElementsAtlas/icon_herz"), key.Translate());
        // The button appears only while the request is still pending. Once it has been answered,
        // the message stays as plain text.
        if (!IsOwn && SubModule_Relationship.Instance.GetRelationship(partner.Id, RelationshipType.PendingReceived) is { } request)
        {
            Offer(() => RelationshipManager.Instance.OpenConfirmDeclineFriend(new Person(partner.Id, request.UserData)));
        }
    }

    private void OfferContract(string contractId)
    {
        // While contracts are locked, the button leads to the donation for that feature. Once
        // unlocked, it opens the tab that matches the message's side, but only if the contract is
        // still known; otherwise there is no button.
        if (!FeatureManager.IsUnlocked(FeatureType.Contracts))
        {
            Offer(() => GameManager.OpenPopup<UIDonation>(new DonationPopupData { Feature = FeatureType.Contracts }));
        }
        else if (SubModule_Contract.Instance.GetContract(contractId) is not null)
        {
            Offer(() => ContractManager.OpenContractUi(IsOwn ? UIContract.SentTab : UIContract.ReceivedTab));
        }
    }

    private void ShowContract(string key, ConversationContractAttachment contract, Person partner)
    {
        var icon = Art.Get("MainElementsAtlas/icon_vertraege");
        // New and other contract messages have one text for each side, such as the key with _sent
        // for the player's own.
        var sided = key + (IsOwn ? "_sent" : "_received");
        (_product.Active, _product.Id) = (true, contract.Item);
        switch (key)
        {
            case ConversationContractAttachment.New:
                Show(icon, sided.Translate());
                OfferContract(contract.Id);
                break;
            case ConversationContractAttachment.Accepted:
                // Whoever accepts pays, so the player's own acceptance names the partner as the
                // one rewarded. The name is escaped here because details may hold markup, unlike
                // the literal message text in the default case.
                var earner = IsOwn
                    ? $"{RichText.Escape(partner.Name)} {"Conversation_Contract_RewardText".Translate()}"
                    : "Conversation_Contract_RewardText_received".Translate();
                Show(icon, key.Translate(), $"{earner} {Total(contract.Price, contract.Amount, contract.Currency)}");
                break;
            default:
                Show(icon, IsOwn ? sided.Translate() : $"{partner.Name} {sided.Translate()}");
                break;
        }
    }
}
