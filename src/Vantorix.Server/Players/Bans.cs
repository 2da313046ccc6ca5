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
    public ClosableFeatures ClosedFeaturesOf(string player) =>
        files.Get<FeatureSwitches>().FindClosedFeatures()
        | settings.Of(player).FindClosedFeatures()
        | (
            store.Find<PlayerBan>(player) is { } ban && ban.Until > clock.UtcNow
                ? ban.BannedFeatures
                : ClosableFeatures.none
        );

    public bool IsBanned(string player, ClosableFeatures any) => (ClosedFeaturesOf(player) & any) != 0;

    /// <summary>
    /// Whether a player may send this text in any chat. Players who may not type can still send emoticons and
    /// invitations to a match.
    /// </summary>
    public bool MaySay(string player, string? text)
    {
        bool isTyped = !EmoticonTexts.IsEmoticon(text) && !Friends.IsMatchInvitation(text ?? "");
        return !IsBanned(player, isTyped ? ClosableFeatures.typedChat : ClosableFeatures.chat);
    }

    public void Set(string player, ClosableFeatures from, DateTime until)
    {
        if (from == ClosableFeatures.none)
        {
            store.Delete<PlayerBan>(player);
            return;
        }
        if (from.HasFlag(ClosableFeatures.chat))
            from |= ClosableFeatures.typedChat;
        store.Put(player, new PlayerBan { BannedFeatures = from, Until = until });
    }

    public IEnumerable<(string Player, PlayerBan Ban)> All =>
        store.All<PlayerBan>().Where(ban => ban.Record.Until > clock.UtcNow);

    /// <summary>Ids of players who are hidden from leaderboards. There are only a few.</summary>
    public HashSet<string> HiddenFromBoards =>
        [
            .. All.Where(static entry => entry.Ban.BannedFeatures.HasFlag(ClosableFeatures.leaderboard))
                .Select(static entry => entry.Player),
        ];
}
