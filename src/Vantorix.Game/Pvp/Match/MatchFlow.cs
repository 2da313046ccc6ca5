using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Controls a match from the search until the player leaves: the seat in the room, the stake, and the change from
/// screen to screen. Screens only read its state. The object is destroyed with the match.
/// </summary>
public sealed partial class MatchFlow : Component
{
    /// <summary>The scene in which players wait for the others.</summary>
    public const string Room = "MatchRoom";

    /// <summary>Seconds of silence, in real time, after which the connection counts as lost.</summary>
    internal static double SilenceTimeout = 4;

    static MatchFlow? current;

    /// <summary>The player's current match, or null.</summary>
    public static MatchFlow? Current => current.IsAlive() ? current : null;

    /// <summary>Raised when anything has changed that a screen may show.</summary>
    public readonly Signal Changed = new();

    RoomLink link = null!;

    public MatchTerms Terms { get; private set; } = null!;
    public MatchState State { get; private set; } = MatchState.None;

    /// <summary>Whether the match was arranged by an invitation and has not started yet.</summary>
    public bool IsInvited { private get; set; }

    /// <summary>Result of the last match for this player; null while a match is running.</summary>
    public MatchOutcome? Outcome { get; private set; }

    /// <summary>
    /// Whether the player has lost because the server received nothing from this client for too long.
    /// </summary>
    public bool WasDisconnected => Outcome == MatchOutcome.Lost && (hasLostSeat || Me?.Exit == MatchExit.Silent);

    bool hasLostSeat;

    /// <summary>Why the match started without this player; empty if it did not.</summary>
    public string MissedStartReason { get; private set; } = "";

    /// <summary>
    /// Whether the connection or the server is gone. During a match there are always messages, so silence is enough to
    /// tell.
    /// </summary>
    public bool IsConnectionLost =>
        State.phase == MatchPhase.Flying && Outcome == null && link.Clock.Silence > SilenceTimeout;

    /// <summary>What the last match has changed, such as the player's points; null if it was called off.</summary>
    public MatchGain? Gain { get; private set; }

    /// <summary>Seconds left in the current phase.</summary>
    public double Left => Math.Max(0, State.until - link.Clock.Now) / 1000;

    /// <summary>Seconds since the current phase began.</summary>
    double PhaseSeconds => (link.Clock.Now - State.since) / 1000;

    /// <summary>Searches for opponents who want a match on the same terms.</summary>
    public static void Search(MatchTerms terms) => Begin(terms).link.Search([(int)terms.kind], terms.Form.Seats, terms);

    /// <summary>Opens a room that others can find only by its code.</summary>
    public static void Open(MatchTerms terms) => Begin(terms).link.Create(terms.code, terms.Form.Seats, terms);

    /// <summary>Joins a room by its code, on the terms of the player who opened it.</summary>
    public static void Join(string code, PVPType kind = PVPType.PvP1vs1) =>
        Begin(new(kind, code: code)).link.Join(code);

    static MatchFlow Begin(MatchTerms terms)
    {
        Current?.GameObject.DestroyNow();
        MatchLeague.SelectShip(terms);
        GameObject owner = new("Match");
        owner.Persist();
        current = owner.Add<MatchFlow>();
        current.Terms = terms;
        current.Seats = [current.OwnSeat];
        GoTo(Room);
        return current;
    }

    protected override void Wake()
    {
        link = new() { Card = OwnCard };
        link.Entered.Add(UpdateFromRoom);
        link.ValuesChanged.Add(news =>
        {
            if (news.Player is { } player && State.phase == MatchPhase.Flying && seats.ContainsKey(player.number))
                UpdateProgress(player);
            else
                UpdateFromRoom();
        });
        link.PlayersChanged.Add(UpdateFromRoom);
        link.ConnectionLost.Add(() => Invoke(nameof(Reconnect), RetrySeconds, unscaled: true));
        link.Refused.Add(OnRefused);
        link.Left.Add(() =>
        {
            bool wasWaiting = State.phase == MatchPhase.Gathering && State.until > 0;
            // After such a long wait the player may be looking elsewhere, so show a dialog that stays open. A clan
            // match waits for one opponent only, and not as long.
            if (wasWaiting && (Left <= 0 || Terms.kind == PVPType.PvP1vs1Clan))
                DialogConfirm.Instance.Show(Localize("room_nobody"), OnNoAction: Leave);
            else
                HandleLostSeat();
        });
        link.Settled.Add(result =>
        {
            hasLostSeat = true;
            End(result.Outcome);
        });
        World.MustWait = IsAheadOfRoom;
        Scenes.Loaded += OnSceneLoaded;
    }

    bool IsAheadOfRoom() => link.Room != null ? link.Clock.IsGameAhead : Time.RealSinceStart < nextJoinAttempt;

    protected override void OnDestroy()
    {
        Scenes.Loaded -= OnSceneLoaded;
        if (World.MustWait == IsAheadOfRoom)
            World.MustWait = null;
        if (current == this)
            MatchLeague.Leave();
        ResetDifficulty();
        link.Dispose();
    }

    static MatchCard OwnCard =>
        new(
            SyncDataUtil.GetNameUser(Localize(LocalizationKey.title_player)),
            Avatars.Own,
            GAMESTATE.Us.idCountry ?? "",
            DecodeData.Get(SaveKeys.LEVEL),
            ItemManager.combatPower,
            DecodeData.Get(SaveKeys.PVP_POINT),
            MatchLeague.ShownShip.Ship,
            MatchLeague.ShownShip.Skin,
            Inventory.GetUserProfileLevel(),
            ItemManager.GetPVPSeasonWinrate(),
            PVPDifficultController.WinPoint,
            OwnClan.Name,
            DecodeData.Get(SaveKeys.VIP),
            PilotManager.GetPilotUsing(),
            ItemManager.GetLastSeasonTitle(),
            ArenaRun.Hearts,
            MatchLeague.StartFirepower,
            Costumes.EquippedCostume(MatchLeague.ShownShip.Ship),
            ItemManager.GetShipUnlockEvolve(MatchLeague.ShownShip.Ship),
            OwnClan.Emblem
        );

    /// <summary>Whether the stake has been taken and the match is not decided yet.</summary>
    bool HasOpenStake => State.phase is MatchPhase.Loading or MatchPhase.Flying;

    /// <summary>
    /// Updates everything from the state of the room. Receiving the same message twice changes nothing.
    /// </summary>
    void UpdateFromRoom()
    {
        if (link.Room is not { } room)
            return;
        MatchState previous = State;
        MatchState received = Read<MatchState>(room.values, MatchState.Key) ?? State;
        if (HasOpenStake && received.id != State.id)
        {
            // The server has restarted, and a friend has opened the room again. Leave it, because nobody may get into
            // another match without asking for one.
            link.Leave();
            return;
        }
        State = received;
        Terms = Read<MatchTerms>(room.values, MatchTerms.Key) ?? Terms;
        ItemManager.isPvpFullSkill = Terms.IsSuper;
        bool isWaiting = previous.phase < MatchPhase.Loading && State.phase < MatchPhase.Loading;
        // Announce friends who leave, but only in rooms for two: in rooms for four, simulated players leave to make
        // room for friends.
        bool announcesLeaving = isWaiting && HasCode && Terms.Form.Seats == 2;
        MatchSeat? friend = announcesLeaving ? Seats.FirstOrDefault(static seat => !seat.IsMe) : null;
        UpdateSeats();
        if (friend is { Card.name: not "" } && !seats.ContainsKey(friend.Number))
            ToastManager.instance.ShowInTurn(Localize("duel_Gone", Text.Escape(friend.Card.name)));
        CreateLevel(room);
        if (State.phase == MatchPhase.Loading)
            Load(room);
        bool hasStarted =
            State.phase == MatchPhase.Flying || State is { phase: MatchPhase.Over, end: not MatchEnd.CalledOff };
        if (hasStarted && loaded != State.id)
        {
            // The match was started before this app was restarted. Stakes will request its result.
            Leave("");
            return;
        }
        // Check the phase, because older servers keep the exit from the last match while the room waits for the next
        // one.
        if (State.phase >= MatchPhase.Flying && Me?.Exit != null)
            End(MatchOutcome.Lost);
        if (previous.id != State.id || previous.phase != State.phase)
            OnPhaseChanged();
        Changed.Raise();
    }

    void OnPhaseChanged()
    {
        switch (State.phase)
        {
            case MatchPhase.Gathering or MatchPhase.Counting when Scenes.Active != Room && Outcome != null:
                Outcome = null;
                hasLostSeat = false;
                GoTo(Room);
                break;
            case MatchPhase.Flying:
                if (IsInvited)
                    AnalyticsManager.Instance.JoinPvPFromChat(Terms.bet);
                IsInvited = false;
                StartBattle();
                break;
            case MatchPhase.Over:
                End(OwnOutcome);
                break;
        }
    }

    /// <summary>Result of a match that is over, as decided by the server.</summary>
    MatchOutcome OwnOutcome
    {
        get
        {
            if (State.end == MatchEnd.CalledOff)
                return MatchOutcome.CalledOff;
            return State.winners.Contains(link.Room!.you) ? MatchOutcome.Won : MatchOutcome.Lost;
        }
    }

    void End(MatchOutcome outcome)
    {
        if (Outcome != null)
            return;
        Outcome = outcome;
        bool hasMissedStart = outcome == MatchOutcome.CalledOff && State.phase == MatchPhase.Loading && Left <= 0;
        // If the server does not know the room, the server itself was away.
        if (hasMissedStart && link.Refusal != RoomRefusal.Unknown)
        {
            // A client that has been loading for nearly all of the time is slow, and one that began later had no
            // connection.
            double minLoadingTime = 3 * SilenceTimeout;
            bool isSlow = loaded == State.id && !isReady && Time.RealSinceStart - loadingStart > minLoadingTime;
            MissedStartReason = Localize(isSlow ? "msg_load_game_timeout" : "match_was_away");
        }
        ResetDifficulty();
        if (outcome == MatchOutcome.Won && Terms is { code: "", Form.Team: > 1 } && Teammate is { } mate)
            Stakes.RaiseWorth(State.id, Me!.Run.wave, mate.Run.wave, Seats.Select(static seat => seat.Run.wave));
        Gain = Stakes.Settle(State.id, outcome, Me?.Run.wave ?? 0);
        // Close the question whether to leave, which no longer applies.
        if (DialogConfirm.hasInstance)
            DialogConfirm.Instance.Hide();
        if (loaded == State.id)
            EndBattle(outcome);
        else
            ShowEndDialog();
        Changed.Raise();
    }

    /// <summary>Reports the end in a dialog, because there is no battle yet that could show a result.</summary>
    void ShowEndDialog()
    {
        WaitScene.HideLoading();
        DialogConfirm.Instance.Show(
            MatchReason.Of(this, MatchOutcome.CalledOff),
            OnNoAction: Leave,
            tit: Localize("match_called_off")
        );
    }

    /// <summary>Loads a scene. Open popups are closed first, because they would cover it.</summary>
    static void GoTo(string scene)
    {
        PopupManager.Instance.HideAllPopup();
        WaitScene.LoadScene(scene);
    }

    /// <summary>Leaves the match. While it is running, this counts as a defeat, so the player is asked first.</summary>
    public void AskToLeave()
    {
        if (State.phase == MatchPhase.Flying && Outcome == null)
            DialogConfirm.Instance.Show(Localize("match_leave_ask"), Leave);
        else
            Leave();
    }

    void Leave() => Leave(State.id);

    /// <param name="givenUp">
    /// The match that the player gives up on purpose. Empty if the player did not choose to leave, and must therefore
    /// be told the result later.
    /// </param>
    void Leave(string givenUp)
    {
        LeaveRoom(givenUp);
        MatchHub.isFromChat = Terms.kind == PVPType.PvP1vs1Chat && ServerLink.MayAnswer;
        WaitScene.LoadScene(ExitScene);
    }

    void LeaveRoom(string givenUp)
    {
        Scenes.Loaded -= OnSceneLoaded;
        GameManager.LeaveMatch();
        link.Leave();
        // The match does not run on this client any more, so its stake counts as open from here on.
        State = MatchState.None;
        GameObject.Destroy();
        Stakes.AbandonMatch(givenUp);
    }

    /// <summary>
    /// Ends the match when a player card or the chat leads to another scene. Otherwise it would pull the player out of
    /// the next battle, or pause that battle.
    /// </summary>
    void OnSceneLoaded(string scene)
    {
        if (WaitScene.nameSceneNext != Room && BattleMode.ForLoadingScene(WaitScene.nameSceneNext) is not MatchMode)
            LeaveRoom(State.id);
    }

    string ExitScene =>
        Terms.kind switch
        {
            PVPType.PVPArena => ArenaHome.Scene,
            PVPType.PvP1vs1Clan => ClanPvPManager.Scene,
            PVPType.PVP1vs1ClanTour => ClanTourManager.Scene,
            _ => MatchHub.Scene,
        };

    static T? Read<T>(IReadOnlyDictionary<string, JsonElement> values, string key)
        where T : class => values.TryGetValue(key, out JsonElement value) ? value.Deserialize<T>() : null;
}
