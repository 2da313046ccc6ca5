namespace Vantorix.Game;

/// <summary>Joins a friend's room by its code. If the room has a stake, the player is asked first.</summary>
public static class RoomJoiner
{
    /// <summary>Largest difference in combat power for an open invitation in the clan chat.</summary>
    const int MaxPowerGap = 100_000;

    /// <summary>The connection that looks up a room at the moment.</summary>
    static RoomLink? pendingLink;

    static RoomJoiner() => World.OnReset(static () => pendingLink?.Dispose());

    /// <param name="onRefused">Called if the code leads to no room.</param>
    public static void Join(string typedCode, Action? onRefused = null)
    {
        if (RoomCodes.Normalise(typedCode) is not { } code)
        {
            ShowRefusal(RoomRefusal.NotFound);
            onRefused?.Invoke();
            return;
        }
        MatchGate.StartIfAllowed(() => LookUpRoom(code, onRefused));
    }

    /// <summary>Asks the server which room has the code, and on which terms the match will be played.</summary>
    static void LookUpRoom(string code, Action? onRefused)
    {
        WaitingPopup.Instance.Show();
        pendingLink?.Dispose();
        RoomLink link = new();
        pendingLink = link;
        link.RoomFound.Add(room => EndLookup(link, () => ConfirmJoin(code, room.Terms, room.Host)));
        link.Refused.Add(() =>
            EndLookup(
                link,
                () =>
                {
                    ShowRefusal(link.Refusal);
                    onRefused?.Invoke();
                }
            )
        );
        link.ConnectionLost.Add(() =>
            EndLookup(link, static () => ToastManager.Instance.Show(Localize("server_no_answer")))
        );
        link.LookUp(code);
    }

    /// <summary>
    /// Closes the connection and the waiting screen, and then continues. Does nothing if another room has been looked
    /// up in the meantime.
    /// </summary>
    static void EndLookup(RoomLink link, Action next)
    {
        if (pendingLink != link)
            return;
        pendingLink = null;
        link.Dispose();
        WaitingPopup.Instance.Finish(next);
    }

    /// <summary>
    /// Returns why this player cannot join, or an empty string. In the super league all ships are equally strong, so
    /// only team matches require combat power, as a sign of experience.
    /// </summary>
    internal static string GetRefusalReason(MatchTerms terms, MatchCard? host)
    {
        int power = PlayerSession.CombatPower;
        if (terms.Kind == MatchKind.PvP1vs1Chat && host != null && Math.Abs(host.CombatPower - power) > MaxPowerGap)
            return Localize("match_room_powers_differ");
        bool needsPower = terms is { IsSuperLeague: true, Format.PlayersPerTeam: > 1 };
        if (needsPower && power < SpecialMatchRules.MinPowerForSuperLeague)
            return Localize("match_needs_power", FormatNumber(SpecialMatchRules.MinPowerForSuperLeague));
        return "";
    }

    /// <summary>Enters the room. If there is a stake, asks the player first.</summary>
    static void ConfirmJoin(string code, MatchTerms terms, MatchCard? host)
    {
        if (GetRefusalReason(terms, host) is { Length: > 0 } reason)
            ToastManager.Instance.Show(reason);
        else if (terms.Stake == 0)
            EnterRoom(code);
        else if (StakeWinnings.CheckStakeAndNotify(terms))
            ConfirmPopup.Instance.Show(
                Localize(
                    terms.Currency == StakeCurrency.Gold ? "match_room_join_gold_ask" : "match_room_join_crystals_ask",
                    Text.Escape(host?.Name ?? ""),
                    FormatNumber(terms.Stake),
                    FormatNumber(StakeWinnings.CalculatePrize(terms))
                ),
                () => EnterRoom(code)
            );
    }

    static void EnterRoom(string code) => PopupManager.Instance.HideAllPopups(() => MatchFlow.JoinRoom(code));

    public static void ShowRefusal(RoomRefusal reason) => ToastManager.Instance.Show(Localize("match_room_" + reason));
}
