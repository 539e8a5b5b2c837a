using Fernhollow.Game.Services.Reminders;
using Fernhollow.Server.Core;
using static Fernhollow.Game.Tests.Content.ContentKind;

namespace Fernhollow.Game.Tests.Content;

/// <summary>The content that the code of the game and of the server asks for.</summary>
internal sealed class CodeNeeds
{
    private static readonly SourceScan Libraries = new("Fernhollow.Foundation");
    private static readonly SourceScan Records = new("Fernhollow.Model");
    private static readonly SourceScan Server = new("Fernhollow.Server");

    /// <param name="moreCode">Further files' contents, taken as part of the game.</param>
    public CodeNeeds(params string[] moreCode)
    {
        var game = new SourceScan("Fernhollow.Game", moreCode);
        string[] keys =
        [
            .. game.Arguments("StringExtension.Translate", 0),
            .. game.Arguments("StringExtension.TranslateFormatted", 0),
            .. game.Arguments("TextTranslator.new", 0),
            .. game.Arguments("BackendCoreModule.RaiseError", 0),
            .. game.Arguments("BackendCoreModule.RaiseCriticalError", 0),
            .. Libraries.Arguments("StringExtension.Translate", 0),
            .. Server.Arguments("Refusal.new", 0),
        ];

        // Addresses that start with a star come from the helpers that put atlas and sprite together, which are asked by themselves.
        string[] sprites =
        [
            .. game.Arguments("Art.Get", 0).Where(address => !address.StartsWith(SourceScan.Unknown, StringComparison.Ordinal)),
            .. game.Arguments("SpriteService.GetSprite", [0, 1], exceptIn: ["ConfigSprites.Get", "GardenManager.GetGardenIconSprite"]),
            .. game.Arguments("ConfigSprites.Get", 0, 1),
        ];

        Needs =
        [
            .. Need.All(Text, keys.Where(key => key != "")),
            .. Need.All(ContentKind.Sprite, sprites.Where(address => !address.EndsWith('/'))),
            .. Need.All(Skin, game.Arguments("Figure.new", 0, 1)),
            .. Need.All(Animation, game.Arguments("Figure.new", 0, 2)),
            .. Need.All(Animation, game.Arguments("Figure.Play", 0).Select(animation => $"{SourceScan.Unknown}/{animation}")),
        ];

        // A ranking or a badge may name a deed too, but that does not feed it.
        string[] counted =
        [
            .. Server.Arguments("Deeds.Count", 1),
            .. Server.Arguments("Deeds.Reach", 1),
            .. Server.Members<Deed>(within: "PlayerProgress.Measure"),
        ];
        Forgotten =
        [
            .. Enum.GetNames<Deed>().Except(counted).Select(deed => $"No rule of the server counts the deed {deed}"),
            .. Enum.GetNames<NotificationTypes>().Except(game.Members<NotificationTypes>())
                .Select(kind => $"No {nameof(IReminder)} plans the reminder {kind}"),
        ];
        Literals = new[] { game, Libraries, Records, Server }.SelectMany(scan => scan.Literals).ToHashSet(StringComparer.OrdinalIgnoreCase);
    }

    public HashSet<Need> Needs { get; }

    /// <summary>What is declared and can never happen, one sentence each.</summary>
    public string[] Forgotten { get; }

    /// <summary>Every text in the code. Some keys travel through events, where the scan cannot follow them.</summary>
    public HashSet<string> Literals { get; }
}
