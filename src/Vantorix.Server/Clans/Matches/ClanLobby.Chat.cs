/*
 * Takes a line of chat through checks in TrySendChat, then AddChatMessage stores it with the
 * battle and sends it to that battle's players in the lobby. Blocks are applied per reader on
 * sending, here and in SendChatHistory, so the stored history also keeps lines that some readers
 * never get.
 */
using System.Text.Json;

namespace Vantorix.Server;

/// <summary>The chat between the two clans, which is stored with their battle.</summary>
sealed partial class ClanLobby
{
    /// <summary>Milliseconds between two chat messages of a player.</summary>
    const int MinMessageInterval = 700;

    void SendChatHistory(LiveConnection connection, ClanBattle battle)
    {
        List<ChatMessage> messages = battle.ChatHistory.FindAll(line =>
            !directory.IsBlocked(line.SenderId, connection.PlayerId)
        );
        connection.Send(JsonSerializer.Serialize(new ChatHistoryMessage(ClanLobbyProtocol.ChatHistory, messages)));
    }

    /// <summary>Returns false if the message is empty, comes too soon, or has no battle to belong to.</summary>
    bool TrySendChat(LobbyPlayer player, string text)
    {
        text = PlayerCards.CleanMessage(text, ClanLobbyProtocol.MaxMessageLength);
        // Runs on the cleaned text, so a message that cleaning empties is refused. A refusal
        // leaves NextChatTime alone: after a message at 10,000, one at 10,699 fails, and one at
        // 10,700 can pass.
        if (
            text == ""
            || Machine.Milliseconds < player.NextChatTime
            || battles.Find(player.BattleId) is not { IsOver: false } battle
        )
            return false;
        player.NextChatTime = Machine.Milliseconds + MinMessageInterval;
        AddChatMessage(battle, player.ClanMember, text);
        SendSimulatedReply(player);
        return true;
    }

    void AddChatMessage(ClanBattle battle, ClanMember speaker, string text)
    {
        ChatMessage message = new(
            ClanLobbyProtocol.NewChatMessage,
            text,
            speaker.PlayerId,
            clock.UtcMilliseconds,
            speaker.Name,
            speaker.Avatar
        );
        battle.ChatHistory.Add(message);
        // Each call adds one line, so dropping the oldest one is enough to hold the limit.
        if (battle.ChatHistory.Count > ClanLobbyProtocol.MaxChatHistory)
            battle.ChatHistory.RemoveAt(0);
        battles.Put(battle);
        string json = JsonSerializer.Serialize(message);
        foreach (LobbyPlayer reader in players.Values)
        {
            if (reader.BattleId == battle.Id && !directory.IsBlocked(speaker.PlayerId, reader.Id))
                reader.Send(json);
        }
    }
}
