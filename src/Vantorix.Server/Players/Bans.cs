using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>What the operator has banned a player from, and until when.</summary>
public sealed class PlayerBan
{
    [JsonPropertyName("from")]
    public ClosableFeatures BannedFeatures;

    [JsonPropertyName("until")]
    public DateTime Until;
}

/// <summary>
/// Knows what each player is banned from. Every feature that lets players speak, write, join or fly must check this
/// first. Games receive the bans with each ping and explain them to the player.
/// </summary>
public sealed class Bans(Store store, ServerClock clock, SettingsFiles files, EffectiveSettings settings)
{
    /// <summary>Returns what is closed to a player, whether for everybody or for him alone.</summary>
    public ClosableFeatures GetClosedFeatures(string playerId)
    {
        ClosableFeatures closed =
            files.Get<FeatureSwitches>().GetClosedFeatures() | settings.Get(playerId).GetClosedFeatures();
        if (store.Find<PlayerBan>(playerId) is { } ban && ban.Until > clock.UtcNow)
            closed |= ban.BannedFeatures;
        return closed;
    }

    /// <summary>
    /// Whether at least one of these features is closed to a player, whether for everybody or for him alone.
    /// </summary>
    public bool IsBanned(string playerId, ClosableFeatures features) => (GetClosedFeatures(playerId) & features) != 0;

    /// <summary>
    /// Whether a player may send this text in any chat. Players who may not type can still send emoticons and
    /// invitations to a match.
    /// </summary>
    public bool CanSend(string playerId, string? text)
    {
        bool isTyped = !EmoticonTexts.IsEmoticon(text) && !ChatInvitations.IsInvitation(text ?? "");
        return !IsBanned(playerId, isTyped ? ClosableFeatures.typedChat : ClosableFeatures.chat);
    }

    /// <summary>Bans a player from these features and from no others.</summary>
    public void SetBan(string playerId, ClosableFeatures features, DateTime until)
    {
        if (features == ClosableFeatures.none)
        {
            store.Delete<PlayerBan>(playerId);
            return;
        }
        if (features.HasFlag(ClosableFeatures.chat))
            features |= ClosableFeatures.typedChat;
        store.Put(playerId, new PlayerBan { BannedFeatures = features, Until = until });
    }

    /// <summary>All bans that have not ended, with the ids of the players.</summary>
    public IEnumerable<(string Player, PlayerBan Ban)> All =>
        store.GetAll<PlayerBan>().Where(ban => ban.Record.Until > clock.UtcNow);

    /// <summary>Ids of players who are hidden from leaderboards. There are only a few.</summary>
    public HashSet<string> HiddenFromBoards =>
        [
            .. All.Where(static entry => entry.Ban.BannedFeatures.HasFlag(ClosableFeatures.leaderboard))
                .Select(static entry => entry.Player),
        ];
}
