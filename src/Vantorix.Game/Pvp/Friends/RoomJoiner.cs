namespace Vantorix.Game;

/// <summary>Joins a friend's room by its code. If the room has a bet, the player is asked first.</summary>
public static class RoomJoiner
{
    /// <summary>Largest difference in combat power for an open invitation in the clan chat.</summary>
    const int MaxPowerGap = 100_000;

    static RoomLink? asking;

    static RoomJoiner() => World.OnReset(static () => asking?.Dispose());

    /// <param name="refused">Called if the typed code leads to no room.</param>
    public static void Join(string typed, Action? refused = null)
    {
        if (RoomCodes.Read(typed) is not { } code)
        {
            ShowRefusal(RoomRefusal.Unknown);
            refused?.Invoke();
            return;
        }
        MatchGate.Enter(() => LookUpRoom(code, refused));
    }

    static void LookUpRoom(string code, Action? refused)
    {
        UIWaiting.Instance.Show();
        asking?.Dispose();
        RoomLink link = asking = new();
        void Answer(Action then)
        {
            if (asking != link)
                return;
            (asking, _) = (null, link);
            link.Dispose();
            UIWaiting.Instance.Hide(then);
        }
        link.RoomFound.Add(seen => Answer(() => ConfirmJoin(code, seen.Terms, seen.Host)));
        link.Refused.Add(() =>
            Answer(() =>
            {
                ShowRefusal(link.Refusal);
                refused?.Invoke();
            })
        );
        link.ConnectionLost.Add(() =>
            Answer(static () => ToastManager.instance.Show(Localize("txt_msg_server_error")))
        );
        link.LookUp(code);
    }

    /// <summary>
    /// Returns why this player cannot join, or an empty string. In the super league all ships are equally strong, so
    /// only team matches require combat power, as a sign of experience.
    /// </summary>
    internal static string MissingFor(MatchTerms terms, MatchCard? host) =>
        terms.kind == PVPType.PvP1vs1Chat
        && host != null
        && Math.Abs(host.power - ItemManager.combatPower) > MaxPowerGap
            ? Localize("room_unlike")
        : terms is { IsSuper: true, Form.Team: > 1 } && ItemManager.combatPower < MatchLeague.SuperPower
            ? Localize("match_needs_power", Number(MatchLeague.SuperPower))
        : "";

    static void ConfirmJoin(string code, MatchTerms terms, MatchCard? host)
    {
        if (MissingFor(terms, host) is { Length: > 0 } missing)
            ToastManager.instance.Show(missing);
        else if (terms.bet == 0)
            Enter(code);
        else if (BetWinnings.MayBet(terms))
            DialogConfirm.Instance.Show(
                Localize(
                    terms.currency == BetType.Gold ? "room_join_gold" : "room_join_crystals",
                    Text.Escape(host?.name ?? ""),
                    Number(terms.bet),
                    Number(BetWinnings.PrizeOf(terms))
                ),
                () => Enter(code)
            );
    }

    static void Enter(string code) => PopupManager.Instance.HideAllPopup(() => MatchFlow.Join(code));

    public static void ShowRefusal(RoomRefusal why) => ToastManager.instance.Show(Localize("room_" + why));
}
