using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Owns a match from the search to the way out: the place in the room, the stake, and the steps from one screen to the next. Screens ask it
/// and change nothing themselves. Once it ends nothing of the match remains.
/// </summary>
public sealed partial class MatchFlow : Component
{
    /// <summary>Where one waits for the others.</summary>
    public const string Room = "MatchRoom";

    /// <summary>Real seconds.</summary>
    internal static double LongestPause = 4;

    static MatchFlow? current;

    /// <summary>None while this player has no match.</summary>
    public static MatchFlow? Current => current.IsAlive() ? current : null;

    /// <summary>Anything that a screen may show.</summary>
    public readonly Signal Changed = new();

    RoomLink link = null!;

    public MatchTerms Terms { get; private set; } = null!;
    public MatchState State { get; private set; } = MatchState.None;

    /// <summary>One player has asked the other, and they have not flown yet.</summary>
    public bool IsInvited { private get; set; }

    /// <summary>How the last flight ended for this player; none while one goes on.</summary>
    public MatchOutcome? Outcome { get; private set; }

    /// <summary>He has lost because nobody heard of him for too long.</summary>
    public bool WasAway => Outcome == MatchOutcome.Lost && (hasLostSeat || Me?.Exit == MatchExit.Silent);

    bool hasLostSeat;

    /// <summary>Why the others have taken off without him; empty if they have not.</summary>
    public string WhyLeftBehind { get; private set; } = "";

    /// <summary>In a flight somebody always says something: the line is gone, or the server.</summary>
    public bool HasNoLine => State.phase == MatchPhase.Flying && Outcome == null && link.Clock.Silence > LongestPause;

    /// <summary>What the last flight has changed; none for one that was called off.</summary>
    public MatchGain? Gain { get; private set; }

    /// <summary>Seconds left of this phase.</summary>
    public double Left => Math.Max(0, State.until - link.Clock.Now) / 1000;

    /// <summary>Seconds since it began.</summary>
    double Passed => (link.Clock.Now - State.since) / 1000;

    /// <summary>Against whoever looks for a match of the same terms.</summary>
    public static void Search(MatchTerms terms) => Begin(terms).link.Search([(int)terms.kind], terms.Form.Seats, terms);

    /// <summary>A room that is found by its code alone.</summary>
    public static void Open(MatchTerms terms) => Begin(terms).link.Create(terms.code, terms.Form.Seats, terms);

    /// <summary>By the terms of whoever has opened it.</summary>
    public static void Join(string code, PVPType kind = PVPType.PvP1vs1) => Begin(new(kind, code: code)).link.Join(code);

    static MatchFlow Begin(MatchTerms terms)
    {
        Current?.GameObject.DestroyNow();
        MatchLeague.Dress(terms);
        GameObject owner = new("Match");
        owner.Persist();
        current = owner.Add<MatchFlow>();
        (current.Terms, current.Seats) = (terms, [current.Alone]);
        GoTo(Room);
        return current;
    }

    protected override void Wake()
    {
        link = new() { Card = OwnCard };
        link.Entered.Add(Look);
        link.ValuesChanged.Add(news =>
        {
            if (news.Player is { } player && State.phase == MatchPhase.Flying && seats.ContainsKey(player.number))
                SeeRun(player);
            else
                Look();
        });
        link.PlayersChanged.Add(Look);
        link.Lost.Add(() => Invoke(nameof(Return), TryAgain, unscaled: true));
        link.Refused.Add(Refuse);
        link.Left.Add(() =>
        {
            // Who has waited for so long may be looking elsewhere, and must still find it when he looks again. For a clan one waits for one opponent only, and not as long.
            if (State.phase == MatchPhase.Gathering && State.until > 0 && (Left <= 0 || Terms.kind == PVPType.PvP1vs1Clan))
                DialogConfirm.Instance.Show(Say("room_nobody"), OnNoAction: Leave);
            else
                Out();
        });
        link.Settled.Add(told =>
        {
            hasLostSeat = true;
            End(told.Outcome);
        });
        World.MustWait = IsAhead;
        Scenes.Loaded += SeeScene;
    }

    bool IsAhead() => link.Room != null ? link.Clock.IsGameAhead : Time.RealSinceStart < nextKnock;

    protected override void OnDestroy()
    {
        Scenes.Loaded -= SeeScene;
        if (World.MustWait == IsAhead)
            World.MustWait = null;
        if (current == this)
            MatchLeague.Leave();
        Ease();
        link.Dispose();
    }

    static MatchCard OwnCard => new(
        SyncDataUtil.GetNameUser(Say(LocalizationKey.title_player)), Avatars.Own, GAMESTATE.Us.idCountry ?? "", DecodeData.Get(GAMESTATE.LEVEL),
        ItemManager.combatPower, DecodeData.Get(GAMESTATE.PVP_POINT), MatchLeague.Shown.Ship, MatchLeague.Shown.Skin,
        Inventory.GetUserProfileLevel(), ItemManager.GetPVPSeasonWinrate(), PVPDifficultController.WinPoint, OwnClan.Name, DecodeData.Get(GAMESTATE.VIP), PilotManager.GetPilotUsing(),
        ItemManager.GetLastSeasonTitle(), ArenaRun.Hearts, MatchLeague.Strength, Costumes.Worn(MatchLeague.Shown.Ship),
        ItemManager.GetShipUnlockEvolve(MatchLeague.Shown.Ship), OwnClan.Emblem);

    /// <summary>The stake is taken, and nothing has been decided yet.</summary>
    bool IsBound => State.phase is MatchPhase.Loading or MatchPhase.Flying;

    /// <summary>Whatever has been heard, this is what follows from it. Hearing it twice changes nothing.</summary>
    void Look()
    {
        if (link.Room is not { } room)
            return;
        (MatchState before, MatchState now) = (State, Read<MatchState>(room.values, MatchState.Key) ?? State);
        if (IsBound && now.id != State.id)
        {
            // The server has begun anew, and a friend has opened the room again. Nobody gets into another match without having wished for it.
            link.Leave();
            return;
        }
        State = now;
        Terms = Read<MatchTerms>(room.values, MatchTerms.Key) ?? Terms;
        ItemManager.isPvpFullSkill = Terms.IsSuper;
        // Among four, company makes way for friends.
        MatchSeat? friend = HasCode && Terms.Form.Seats == 2 && before.phase < MatchPhase.Loading && now.phase < MatchPhase.Loading ? Seats.FirstOrDefault(static seat => !seat.IsMe) : null;
        SeeSeats();
        if (friend is { Card.name: not "" } && !seats.ContainsKey(friend.Number))
            ToastManager.instance.ShowInTurn(Say("duel_Gone", Text.Escape(friend.Card.name)));
        BringLevel(room);
        if (State.phase == MatchPhase.Loading)
            Load(room);
        if (loaded != State.id && (State.phase == MatchPhase.Flying || State is { phase: MatchPhase.Over, end: not MatchEnd.CalledOff }))
        {
            // An earlier run of this game flew it: what becomes of it the ledger hears.
            Leave("");
            return;
        }
        // Older servers leave it standing while the room gathers anew.
        if (State.phase >= MatchPhase.Flying && Me?.Exit != null)
            End(MatchOutcome.Lost);
        if ((before.id, before.phase) != (State.id, State.phase))
            Follow();
        Changed.Raise();
    }

    void Follow()
    {
        switch (State.phase)
        {
            case MatchPhase.Gathering or MatchPhase.Counting when Scenes.Active != Room && Outcome != null:
                (Outcome, hasLostSeat) = (null, false);
                GoTo(Room);
                break;
            case MatchPhase.Flying:
                if (IsInvited)
                    AnalyticsManager.Instance.JoinPvPFromChat(Terms.bet);
                IsInvited = false;
                TakeOff();
                break;
            case MatchPhase.Over:
                End(State.end == MatchEnd.CalledOff ? MatchOutcome.CalledOff : State.winners.Contains(link.Room!.you) ? MatchOutcome.Won : MatchOutcome.Lost);
                break;
        }
    }

    void End(MatchOutcome outcome)
    {
        if (Outcome != null)
            return;
        Outcome = outcome;
        // Who has loaded nearly as long as all others had time is slow; who has begun later had no line. A server that does not know the room was away itself.
        if (outcome == MatchOutcome.CalledOff && State.phase == MatchPhase.Loading && Left <= 0 && link.Refusal != RoomRefusal.Unknown)
            WhyLeftBehind = Say(loaded == State.id && !isReady && Time.RealSinceStart - loadingSince > 3 * LongestPause ? "msg_load_game_timeout" : "match_was_away");
        Ease();
        if (outcome == MatchOutcome.Won && Terms is { code: "", Form.Team: > 1 } && Mate is { } mate)
            Stakes.Carry(State.id, Me!.Run.wave, mate.Run.wave, Seats.Select(static seat => seat.Run.wave));
        Gain = Stakes.Settle(State.id, outcome, Me?.Run.wave ?? 0);
        // Whether to leave is no question any more.
        if (DialogConfirm.hasInstance)
            DialogConfirm.Instance.Hide();
        if (loaded == State.id)
            EndBattle(outcome);
        else
            TellOfEnd();
        Changed.Raise();
    }

    /// <summary>There is no battle yet that could show a result.</summary>
    void TellOfEnd()
    {
        WaitScene.HideLoading();
        DialogConfirm.Instance.Show(MatchReason.Of(this, MatchOutcome.CalledOff), OnNoAction: Leave, tit: Say("match_called_off"));
    }

    /// <summary>Cards that somebody reads meanwhile would lie over what comes.</summary>
    static void GoTo(string scene)
    {
        PopupManager.Instance.HideAllPopup();
        WaitScene.LoadScene(scene);
    }

    /// <summary>Out of a flight it is a defeat, so that is asked first.</summary>
    public void AskToLeave()
    {
        if (State.phase == MatchPhase.Flying && Outcome == null)
            DialogConfirm.Instance.Show(Say("match_leave_ask"), Leave);
        else
            Leave();
    }

    void Leave() => Leave(State.id);

    /// <param name="givenUp">None when the player has not wanted to leave, and will hear how it ends.</param>
    void Leave(string givenUp)
    {
        Quit(givenUp);
        MatchHub.isFromTalk = Terms.kind == PVPType.PvP1vs1Chat && ServerLink.MayAnswer;
        WaitScene.LoadScene(WayOut);
    }

    void Quit(string givenUp)
    {
        Scenes.Loaded -= SeeScene;
        GameManager.LeaveMatch();
        link.Leave();
        // This game does not fly it any more: its stake is open now.
        State = MatchState.None;
        GameObject.Destroy();
        Stakes.GiveUp(givenUp);
    }

    /// <summary>Cards and the chat lead elsewhere, too, from a result most of all. A match that lived on there would call the player out of his next battle, or end it with its pause.</summary>
    void SeeScene(string scene)
    {
        if (WaitScene.nameSceneNext != Room && BattleMode.Behind(WaitScene.nameSceneNext) is not MatchMode)
            Quit(State.id);
    }

    string WayOut => Terms.kind switch
    {
        PVPType.PVPArena => ArenaHome.Scene,
        PVPType.PvP1vs1Clan => ClanPvPManager.Scene,
        PVPType.PVP1vs1ClanTour => ClanTourManager.Scene,
        _ => MatchHub.Scene,
    };

    static T? Read<T>(IReadOnlyDictionary<string, JsonElement> values, string key) where T : class => values.TryGetValue(key, out JsonElement value) ? value.Deserialize<T>() : null;
}
