namespace Vantorix.Game;

/// <summary>Joins a friend's room by its code. If the room has a bet, the player is asked first.</summary>
public static class RoomJoiner
{
    /// <summary>Largest difference in combat power for an open invitation in the clan chat.</summary>
    const int MaxPowerGap = 100_000;

    static RoomLink? pendingLink;

    static RoomJoiner() => World.OnReset(static () => pendingLink?.Dispose());

    /// <param name="refused">Called if the code leads to no room.</param>
    public static void Join(string typedCode, Action? refused = null)
    {
        if (RoomCodes.Read(typedCode) is not { } code)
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
        pendingLink?.Dispose();
        RoomLink link = pendingLink = new();
        // Ignores the response if another room has been looked up in the meantime.
        void Finish(Action next)
        {
            if (pendingLink != link)
                return;
            pendingLink = null;
            link.Dispose();
            UIWaiting.Instance.Hide(next);
        }
        link.RoomFound.Add(room => Finish(() => ConfirmJoin(code, room.Terms, room.Host)));
        link.Refused.Add(() =>
            Finish(() =>
            {
                ShowRefusal(link.Refusal);
                refused?.Invoke();
            })
        );
        link.ConnectionLost.Add(() =>
            Finish(static () => ToastManager.instance.Show(Localize("txt_msg_server_error")))
        );
        link.LookUp(code);
    }

    /// <summary>
    /// Returns why this player cannot join, or an empty string. In the super league all ships are equally strong, so
    /// only team matches require combat power, as a sign of experience.
    /// </summary>
    internal static string MissingFor(MatchTerms terms, MatchCard? host)
    {
        int power = ItemManager.combatPower;
        if (terms.kind == PVPType.PvP1vs1Chat && host != null && Math.Abs(host.power - power) > MaxPowerGap)
            return Localize("room_unlike");
        if (terms is { IsSuper: true, Form.Team: > 1 } && power < MatchLeague.SuperPower)
            return Localize("match_needs_power", Number(MatchLeague.SuperPower));
        return "";
    }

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

    public static void ShowRefusal(RoomRefusal reason) => ToastManager.instance.Show(Localize("room_" + reason));
}
