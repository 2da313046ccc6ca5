namespace Vantorix.Game;

/// <summary>
/// State of the current tournament, and of the player in it. It follows the server's clock in every scene, so that a
/// battle ends together with its tournament.
/// </summary>
public sealed partial class CurrentTournament : PersistentSingleton<CurrentTournament>
{
    public const int LeagueCount = 5;

    const string CurrentIdKey = "currentTourId";
    const string BestWaveKey = "HighWaveCurrentTournament";
    const string BestWaveEverKey = "HighWaveTournament";
    const string ClaimedKeyPrefix = "claim";
    const string AllTimePointsKey = "ttscore";

    /// <summary>Stores the league in which the player has joined the current tournament; 0 for none.</summary>
    const string JoinedLeagueKey = "tourLeague";

    /// <summary>Raised when screens have to update.</summary>
    public event Action? Changed;

    readonly ResponseOrder responseOrder = new();
    IReadOnlyList<ScheduledTournament> todaysTournaments = [];
    IReadOnlyList<TournamentPlacePrizes> prizesByPlace = [];

    /// <summary>The rules of today's tournaments. Null until the server has answered.</summary>
    public TournamentDay? TodaysRules { get; private set; }

    /// <summary>The current tournament, or else the next one. Null after the last one of the day.</summary>
    public ScheduledTournament? CurrentOrNext { get; private set; }

    /// <summary>The ranking of <see cref="ViewedLeague"/>. Null until the server has answered.</summary>
    public TournamentStanding? Ranking { get; private set; }

    public TournamentPhase Phase { get; private set; }

    /// <summary>Whether the last request got no response.</summary>
    public bool IsOffline { get; private set; }

    static DateTime Now => TrustedTime.Instance.UtcNow;

    public static string OwnName => ProgressStore.GetPlayerName(Localize(LocalizationKey.title_player));

    /// <summary>
    /// The player's league, which depends on combat power. It stays the same while the player takes part in a
    /// tournament, even if the combat power rises.
    /// </summary>
    public static int OwnLeague
    {
        get
        {
            int joinedLeague = SaveData.GetInt(JoinedLeagueKey);
            return joinedLeague > 0 ? joinedLeague : Math.Clamp(MatchDifficulty.GetPowerRange(), 1, LeagueCount);
        }
    }

    /// <summary>The league on screen. Players can view other leagues, but only play in their own.</summary>
    public int ViewedLeague { get; private set; }

    public bool IsOwnLeague => ViewedLeague == OwnLeague;

    public TimeSpan TimeLeftInPhase => CurrentOrNext == null ? TimeSpan.Zero : CurrentOrNext.GetPhaseEnd(Phase) - Now;

    /// <summary>Null after the last tournament of the day.</summary>
    public TimeSpan? TimeToNext =>
        todaysTournaments.FirstOrDefault(static tournament => tournament.Start > Now)?.Start - Now;

    public static int BestWave => SaveData.GetInt(BestWaveKey);

    /// <summary>Highest wave in any tournament.</summary>
    public static int BestWaveEver => SaveData.GetInt(BestWaveEverKey);

    /// <summary>The player's points from all tournaments.</summary>
    public static int AllTimePoints => SaveData.GetInt(AllTimePointsKey);

    /// <summary>Loads today's tournaments for a league; null for the player's own.</summary>
    public void LoadLeague(int? league = null)
    {
        int viewed = league ?? OwnLeague;
        if (viewed != ViewedLeague)
        {
            ViewedLeague = viewed;
            Ranking = null;
            Changed?.Invoke();
        }
        TournamentReport.SendWaitingReport(() =>
            TournamentRequests.ReadDay(
                OwnLeague,
                viewed,
                reply =>
                {
                    // The player may have selected another league meanwhile.
                    if (viewed == ViewedLeague)
                        HandleTournamentDay(reply);
                }
            )
        );
    }

    void HandleTournamentDay(ReadTournamentDayResponse? reply)
    {
        IsOffline = reply == null;
        if (reply != null)
        {
            todaysTournaments = ScheduledTournament.CreateSchedule(reply.Day!);
            TodaysRules = reply.Day;
            prizesByPlace = reply.PrizesByPlace!;
            UpdateTournament();
        }
        Changed?.Invoke();
    }

    /// <summary>
    /// Selects the current tournament and its phase, resets the results for a new one, pays for those that have ended,
    /// and requests the ranking.
    /// </summary>
    void UpdateTournament()
    {
        CurrentOrNext = ScheduledTournament.ChooseCurrent(todaysTournaments, Now);
        Phase = CurrentOrNext?.GetPhase(Now) ?? TournamentPhase.Ended;
        if (CurrentOrNext == null)
            return;
        bool wasOwnLeague = IsOwnLeague;
        if (SaveData.GetString(CurrentIdKey) != CurrentOrNext.Id)
            ResetResults(CurrentOrNext.Id);
        UnpaidTournaments.PayEnded();
        // A new tournament can change the player's league. If the screen showed the old one, load the new one.
        if (wasOwnLeague && !IsOwnLeague)
            LoadLeague();
        else
            RequestRanking();
    }

    /// <summary>Resets the player's results for a new tournament.</summary>
    static void ResetResults(string id)
    {
        SaveData.SetString(CurrentIdKey, id);
        SaveData.SetInt(BestWaveKey, 0);
        SaveData.SetInt(JoinedLeagueKey, 0);
        for (int league = 1; league <= LeagueCount; league++)
            SaveData.SetInt(ClaimedKeyPrefix + league, 0);
    }

    void RequestRanking()
    {
        int viewed = ViewedLeague;
        int request = responseOrder.StartRequest();
        TournamentRequests.ReadRanking(
            CurrentOrNext!,
            viewed,
            ranking =>
            {
                if (viewed != ViewedLeague || !responseOrder.TryAccept(request))
                    return;
                // Without a response, the old ranking stays on screen.
                Ranking = ranking ?? Ranking;
                IsOffline = ranking == null;
                Changed?.Invoke();
            }
        );
    }

    public static void RefreshRanking()
    {
        if (HasInstance && Instance.CurrentOrNext != null)
            Instance.RequestRanking();
    }

    protected override void Update()
    {
        if (CurrentOrNext == null || CurrentOrNext.GetPhase(Now) == Phase)
            return;
        Ranking = null;
        UpdateTournament();
        // After the last tournament of a day, load those of the next day.
        if (CurrentOrNext == null)
            LoadLeague(ViewedLeague);
        Changed?.Invoke();
    }
}
