namespace Vantorix.Game;

/// <summary>Leads into a friend's room. What is played for is said first, as it stands in the room.</summary>
public static class MatchDoor
{
    /// <summary>Who calls his clan expects somebody of about his power.</summary>
    const int FarStronger = 100_000;

    static RoomLink? asking;

    static MatchDoor() => World.OnReset(static () => asking?.Dispose());

    /// <param name="refused">No room can be entered by what was typed.</param>
    public static void Join(string typed, Action? refused = null)
    {
        if (RoomCodes.Read(typed) is not { } code)
        {
            Refuse(RoomRefusal.Unknown);
            refused?.Invoke();
            return;
        }
        MatchGate.Enter(() => Look(code, refused));
    }

    static void Look(string code, Action? refused)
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
        link.Seen.Add(seen => Answer(() => Offer(code, seen.Terms, seen.Host)));
        link.Refused.Add(() => Answer(() =>
        {
            Refuse(link.Refusal);
            refused?.Invoke();
        }));
        link.Lost.Add(() => Answer(static () => ToastManager.instance.Show(Say("txt_msg_server_error"))));
        link.Look(code);
    }

    /// <summary>Why this player cannot come; empty if he can. In the super league all fly at full strength, so only a mate has to know his way.</summary>
    internal static string MissingFor(MatchTerms terms, MatchCard? host) =>
        terms.kind == PVPType.PvP1vs1Chat && host != null && Math.Abs(host.power - ItemManager.combatPower) > FarStronger ? Say("room_unlike")
        : terms is { IsSuper: true, Form.Team: > 1 } && ItemManager.combatPower < MatchLeague.SuperPower ? Say("match_needs_power", Number(MatchLeague.SuperPower))
        : "";

    static void Offer(string code, MatchTerms terms, MatchCard? host)
    {
        if (MissingFor(terms, host) is { Length: > 0 } missing)
            ToastManager.instance.Show(missing);
        else if (terms.bet == 0)
            Enter(code);
        else if (MatchPurse.MayBet(terms))
            DialogConfirm.Instance.Show(Say(terms.currency == BetType.Gold ? "room_join_gold" : "room_join_crystals", Text.Escape(host?.name ?? ""), Number(terms.bet), Number(MatchPurse.PrizeOf(terms))), () => Enter(code));
    }

    static void Enter(string code) => PopupManager.Instance.HideAllPopup(() => MatchFlow.Join(code));

    public static void Refuse(RoomRefusal why) => ToastManager.instance.Show(Say("room_" + why));
}
