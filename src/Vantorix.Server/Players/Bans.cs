namespace Vantorix.Server;

/// <summary>What the operator has banned a player from, and until when.</summary>
public sealed class PlayerBan
{
    public BFlag from;
    public DateTime until;
}

/// <summary>
/// Knows what each player is banned from. Every feature that lets players speak, write, join or fly must check this
/// first. Games receive the bans with each ping and explain them to the player.
/// </summary>
public sealed class Bans(Store store, ServerClock clock, SettingsFiles files, EffectiveSettings settings)
{
    /// <summary>Returns what is closed to a player, whether for everybody or for him alone.</summary>
    public BFlag Of(string player) =>
        files.Get<ControlFirebaseDatabase>().Closed()
        | settings.Of(player).Closed()
        | (store.Find<PlayerBan>(player) is { } ban && ban.until > clock.UtcNow ? ban.from : BFlag.none);

    public bool Has(string player, BFlag any) => (Of(player) & any) != 0;

    /// <summary>
    /// Whether a player may send this text in any chat. Players who may not type can still send emoticons and
    /// invitations to a match.
    /// </summary>
    public bool MaySay(string player, string? text)
    {
        bool isTyped = !FaceLetters.IsFace(text) && !Friends.IsMatchInvitation(text ?? "");
        return !Has(player, isTyped ? BFlag.typedChat : BFlag.chat);
    }

    public void Set(string player, BFlag from, DateTime until)
    {
        if (from == BFlag.none)
        {
            store.Delete<PlayerBan>(player);
            return;
        }
        if (from.HasFlag(BFlag.chat))
            from |= BFlag.typedChat;
        store.Put(player, new PlayerBan { from = from, until = until });
    }

    public IEnumerable<(string Player, PlayerBan Ban)> All =>
        store.All<PlayerBan>().Where(ban => ban.Record.until > clock.UtcNow);

    /// <summary>Ids of players who are hidden from leaderboards. There are only a few.</summary>
    public HashSet<string> HiddenFromBoards =>
        [.. All.Where(static entry => entry.Ban.from.HasFlag(BFlag.leaderboard)).Select(static entry => entry.Player)];
}
