using Fernhollow.Model.Community.People;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.People.Users;

/// <summary>Another player, as far as a row, a chat or a question needs to know them.</summary>
public sealed record Person(string Id, string Name, int Avatar)
{
    public Person(string id, UserData data) : this(id, data.UserName, data.EquippedAvatar) { }

    /// <summary>Whether it is the game itself. The id decides, since a player may take any name.</summary>
    public bool IsSystem => Id == Conversation.System;

    public string ShownName => IsSystem ? "Conversation_SystemName".Translate() : Name;
}
