namespace Vantorix.Server;

/// <summary>From what the operator keeps one player, and until when.</summary>
public sealed class PlayerBan
{
    public BFlag from;
    public DateTime until;
}

/// <summary>Who may not do what. Whoever lets players speak, write, join or fly asks here first; games hear of it with each ping and say it in words.</summary>
public sealed class Bans(Store store, ServerClock clock, SettingsFiles files, OwnSettings settings)
{
    /// <summary>What is closed to him, like to everybody else or to him alone.</summary>
    public BFlag Of(string player) => files.Get<ControlFirebaseDatabase>().Closed() | settings.Of(player).Closed() | (store.Find<PlayerBan>(player) is { } ban && ban.until > clock.UtcNow ? ban.from : BFlag.none);

    public bool Has(string player, BFlag any) => (Of(player) & any) != 0;

    /// <summary>In any talk: who may not use words may still have faces, and call for a match.</summary>
    public bool MaySay(string player, string? said) => !Has(player, FaceLetters.IsFace(said) || Friends.IsCall(said ?? "") ? BFlag.chat : BFlag.typedChat);

    public void Set(string player, BFlag from, DateTime until)
    {
        if (from == BFlag.none)
            store.Delete<PlayerBan>(player);
        else
            store.Put(player, new PlayerBan { from = from.HasFlag(BFlag.chat) ? from | BFlag.typedChat : from, until = until });
    }

    public IEnumerable<(string Player, PlayerBan Ban)> All => store.All<PlayerBan>().Where(one => one.Record.until > clock.UtcNow);

    /// <summary>Whom nobody sees on a board. There are few.</summary>
    public HashSet<string> OffBoards => [.. All.Where(static one => one.Ban.from.HasFlag(BFlag.leaderboard)).Select(static one => one.Player)];
}
