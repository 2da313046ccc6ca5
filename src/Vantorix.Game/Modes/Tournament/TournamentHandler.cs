namespace Vantorix.Game;

/// <summary>
/// State of the current tournament, and of the player in it. It follows the server's clock in every scene, so that a
/// battle ends together with its tournament.
/// </summary>
public sealed partial class TournamentHandler : PersistentSingleton<TournamentHandler>
{
    const string CurrentIdKey = "currentTourId";
    const string BestWaveKey = "HighWaveCurrentTournament";
    const string BestOfAllKey = "HighWaveTournament";
    const string Claimed = "claim";
    const string AllPointsKey = "ttscore";
    const string JoinedLeagueKey = "tourLeague";
    public const int LeagueCount = 5;

    /// <summary>Raised when screens have to update.</summary>
    public event Action? OnTournamentStateChange;

    IReadOnlyList<TournamentTimeInfo> slots = [];
    IReadOnlyList<TournamentReward> rankRewards = [];

    public TournamentConfig? mTourConfig { get; private set; }
    public TournamentTimeInfo? mTourTimeInfo { get; private set; }
    public TournamentDetail? mTourDetail { get; private set; }
    public EventState State { get; private set; }

    /// <summary>Whether the last request got no response.</summary>
    public bool IsOffline { get; private set; }

    static DateTime Now => TrustedTime.Instance.UtcNow;

    public static string MyName => SyncDataUtil.GetNameUser(Localize(LocalizationKey.title_player));

    /// <summary>
    /// The player's league, which depends on combat power. After joining a tournament it stays the same until that has
    /// been paid, whatever the player upgrades.
    /// </summary>
    public static int MyLeague =>
        MGEncryptedData.GetInt(JoinedLeagueKey) is > 0 and var joined
            ? joined
            : Math.Clamp(RoomManager.CalcCPRange(), 1, LeagueCount);

    /// <summary>The league on screen. Players can view other leagues, but only play in their own.</summary>
    public int ViewedLeague { get; private set; }

    public bool IsOwnLeague => ViewedLeague == MyLeague;

    public TimeSpan Left => mTourTimeInfo == null ? TimeSpan.Zero : mTourTimeInfo.EndOf(State) - Now;

    /// <summary>Null after the last tournament of the day.</summary>
    public TimeSpan? UntilNext => slots.FirstOrDefault(static slot => slot.Start > Now)?.Start - Now;

    public static int HighWave => MGEncryptedData.GetInt(BestWaveKey);

    /// <summary>Highest wave in any tournament.</summary>
    public static int HighestWave => MGEncryptedData.GetInt(BestOfAllKey);
    public static int Points => MGEncryptedData.GetInt(AllPointsKey);

    /// <summary>Loads today's tournaments for a league; 0 for the player's own.</summary>
    public void LoadCurrentState(int league = 0)
    {
        int viewed = league == 0 ? MyLeague : league;
        if (viewed != ViewedLeague)
        {
            ViewedLeague = viewed;
            mTourDetail = null;
            OnTournamentStateChange?.Invoke();
        }
        TournamentReport.Send(() =>
            GameRequests.ReadTournamentConfig.ReadConfig(
                MyLeague,
                viewed,
                reply =>
                {
                    // Another league has been selected meanwhile.
                    if (viewed != ViewedLeague)
                        return;
                    IsOffline = reply == null;
                    if (reply != null)
                    {
                        slots = TournamentTimeInfo.ParseList(reply.config!);
                        mTourConfig = reply.config;
                        rankRewards = reply.rankRewards!;
                        ChooseTournament();
                    }
                    OnTournamentStateChange?.Invoke();
                }
            )
        );
    }

    void ChooseTournament()
    {
        mTourTimeInfo = TournamentTimeInfo.Choose(slots, Now);
        State = mTourTimeInfo?.StateAt(Now) ?? EventState.Ended;
        if (mTourTimeInfo == null)
            return;
        bool wasOwnLeague = IsOwnLeague;
        if (MGEncryptedData.GetString(CurrentIdKey) != mTourTimeInfo.Id)
            ResetResults(mTourTimeInfo.Id);
        UnpaidTournaments.PayEnded();
        // A new tournament can change the player's league. If the screen showed the old one, load the new one.
        if (wasOwnLeague && !IsOwnLeague)
            LoadCurrentState();
        else
            ReadTournamentDetail();
    }

    /// <summary>Resets the player's results for a new tournament.</summary>
    static void ResetResults(string id)
    {
        MGEncryptedData.SetString(CurrentIdKey, id);
        MGEncryptedData.SetInt(BestWaveKey, 0);
        MGEncryptedData.SetInt(JoinedLeagueKey, 0);
        for (int league = 1; league <= LeagueCount; league++)
            MGEncryptedData.SetInt(Claimed + league, 0);
    }

    readonly ResponseOrder order = new();

    void ReadTournamentDetail()
    {
        int viewed = ViewedLeague;
        int request = order.StartRequest();
        GameRequests.ReadTournamentDetail.ReadDetail(
            mTourTimeInfo!,
            viewed,
            detail =>
            {
                if (viewed != ViewedLeague || !order.TryAccept(request))
                    return;
                mTourDetail = detail ?? mTourDetail;
                IsOffline = detail == null;
                OnTournamentStateChange?.Invoke();
            }
        );
    }

    public static void UpdateOnlyTournamentDetail()
    {
        if (hasInstance && Instance.mTourTimeInfo != null)
            Instance.ReadTournamentDetail();
    }

    protected override void Update()
    {
        if (mTourTimeInfo == null || mTourTimeInfo.StateAt(Now) == State)
            return;
        mTourDetail = null;
        ChooseTournament();
        // After the last tournament of a day, load those of the next day.
        if (mTourTimeInfo == null)
            LoadCurrentState(ViewedLeague);
        OnTournamentStateChange?.Invoke();
    }
}
