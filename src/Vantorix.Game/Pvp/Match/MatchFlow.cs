namespace Vantorix.Game;

/// <summary>
/// Controls a match from the search until the player leaves: the seat in the room, the stake, and the change from
/// screen to screen. Screens only read its state. The object is destroyed with the match.
/// </summary>
/// <remarks>
/// This file has the state and the beginning. The others follow the match: its phases (MatchFlow.Room.cs), its end and
/// how the player leaves (MatchFlow.End.cs), lost connections (MatchFlow.Reconnect.cs) and what comes after it
/// (MatchFlow.Rematch.cs).
/// </remarks>
public sealed partial class MatchFlow : Component
{
    /// <summary>The scene in which players wait for the others.</summary>
    public const string RoomScene = "MatchRoom";

    /// <summary>Seconds of silence, in real time, after which the connection counts as lost.</summary>
    internal static double SilenceTimeout = 4;

    static MatchFlow? current;

    /// <summary>The player's current match, or null.</summary>
    public static MatchFlow? Current => current.Exists() ? current : null;

    /// <summary>Raised when anything has changed that a screen may show.</summary>
    public readonly Signal Changed = new();

    public MatchFlow()
    {
        Players = new MatchPlayers(this);
        Battle = new MatchBattle(this);
        Emotes = new MatchEmotes(this);
    }

    public MatchPlayers Players { get; }
    public MatchBattle Battle { get; }
    public OwnAttacks OwnAttacks { get; private set; } = null!;
    public MatchEmotes Emotes { get; }

    /// <summary>The connection to the room.</summary>
    internal RoomLink Link { get; private set; } = null!;

    /// <summary>This player's seat; null until the server has answered.</summary>
    public MatchSeat? Me => Players.Me;

    public MatchTerms Terms { get; private set; } = null!;
    public MatchState State { get; private set; } = MatchState.None;

    /// <summary>Whether the match was arranged by an invitation and has not started yet.</summary>
    public bool IsInvited { private get; set; }

    /// <summary>
    /// Whether the connection or the server is gone. During a match there are always messages, so silence is enough to
    /// tell.
    /// </summary>
    public bool IsConnectionLost =>
        State.Phase == MatchPhase.Flying && Outcome == null && Link.Clock.SecondsSinceLastMessage > SilenceTimeout;

    /// <summary>Seconds left in the current phase.</summary>
    public double SecondsLeft => Math.Max(0, State.PhaseEnd - Link.Clock.NowMilliseconds) / 1000;

    /// <summary>Seconds since the current phase began.</summary>
    public double PhaseSeconds => (Link.Clock.NowMilliseconds - State.PhaseStart) / 1000;

    /// <summary>Searches for opponents who want a match on the same terms.</summary>
    public static void SearchOpponents(MatchTerms terms) =>
        EnterWaitingRoom(terms).Link.Search([(int)terms.Kind], terms.Format.PlayerCount, terms);

    /// <summary>Opens a room that others can find only by its code.</summary>
    public static void OpenRoom(MatchTerms terms) =>
        EnterWaitingRoom(terms).Link.Create(terms.RoomCode, terms.Format.PlayerCount, terms);

    /// <summary>Joins a room by its code, on the terms of the player who opened it.</summary>
    public static void JoinRoom(string code, MatchKind kind = MatchKind.PvP1vs1) =>
        EnterWaitingRoom(new(kind, RoomCode: code)).Link.Join(code);

    static MatchFlow EnterWaitingRoom(MatchTerms terms)
    {
        Current?.GameObject.DestroyNow();
        SpecialMatchRules.SelectShip(terms);
        GameObject owner = new("Match");
        owner.KeepAcrossScenes();
        current = owner.Add<MatchFlow>();
        current.Terms = terms;
        current.Players.ShowOwnSeat();
        ClosePopupsAndLoad(RoomScene);
        return current;
    }

    /// <summary>Loads a scene. Open popups are closed first, because they would cover it.</summary>
    internal static void ClosePopupsAndLoad(string scene)
    {
        PopupManager.Instance.HideAllPopups();
        LoadingOverlay.LoadScene(scene);
    }

    protected override void Wake()
    {
        OwnAttacks = GameObject.Add<OwnAttacks>();
        Link = new() { OwnCard = OwnCard };
        Link.Entered.Add(UpdateFromRoom);
        Link.PlayersChanged.Add(UpdateFromRoom);
        Link.ValuesChanged.Add(change => HandleNewValues(change.Player));
        Link.ConnectionLost.Add(() => CallLater(nameof(Reconnect), RetrySeconds, unscaled: true));
        Link.Refused.Add(RetryOrLeave);
        Link.Left.Add(HandleRemoval);
        Link.Settled.Add(result =>
        {
            hasLostSeat = true;
            EndMatch(result.Outcome);
        });
        World.WaitCondition = IsAheadOfRoom;
        Scenes.Loaded += OnSceneLoaded;
    }

    /// <summary>
    /// Whether the next frame has to wait for the room's clock, or for the next attempt to join (see <see
    /// cref="World.WaitCondition"/>).
    /// </summary>
    bool IsAheadOfRoom() => Link.Room != null ? Link.Clock.IsGameAhead : Time.SecondsSinceLaunch < nextJoinAttempt;

    protected override void Update()
    {
        CheckConnection();
        if (State.Phase == MatchPhase.Flying && Outcome == null && LevelManager.HasInstance)
            Battle.ReportProgress();
    }

    protected override void OnDestroy()
    {
        Scenes.Loaded -= OnSceneLoaded;
        if (World.WaitCondition == IsAheadOfRoom)
            World.WaitCondition = null;
        if (current == this)
            SpecialMatchRules.Reset();
        MatchBattle.ResetDifficulty();
        Link.Dispose();
    }

    static MatchCard OwnCard =>
        new(
            Name: ProgressStore.GetPlayerName(Localize(LocalizationKey.title_player)),
            Avatar: Avatars.ChosenAvatar,
            CountryCode: PlayerSession.OwnProfile.CountryCode ?? "",
            CampaignLevel: ProtectedData.Get(SaveKeys.CampaignLevel),
            CombatPower: PlayerSession.CombatPower,
            MatchPoints: ProtectedData.Get(SaveKeys.PvpPoints),
            Ship: SpecialMatchRules.ShownShip.Ship,
            Skin: SpecialMatchRules.ShownShip.Skin,
            PlayerLevel: Inventory.GetProfileLevel(),
            WinPercent: MatchRecords.GetSeasonWinPercent(),
            RecentWinPoints: WinnerHandicap.WinPoints,
            ClanName: OwnClan.Name,
            VipLevel: ProtectedData.Get(SaveKeys.VipLevel),
            Captain: PilotManager.GetCaptain(),
            LastSeasonTitle: MatchRecords.GetLastSeasonTitle(),
            ArenaHearts: ArenaRun.Hearts,
            StrengthPercent: SpecialMatchRules.StartFirepower,
            Costume: Costumes.GetEquippedCostume(SpecialMatchRules.ShownShip.Ship),
            EvolveLevel: PlayerHangar.GetEvolveStage(SpecialMatchRules.ShownShip.Ship),
            ClanEmblem: OwnClan.Emblem
        );
}
