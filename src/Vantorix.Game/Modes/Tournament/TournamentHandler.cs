namespace Vantorix.Game;

/// <summary>
/// Which tournament runs, how it stands, and how the player did. Its clock is the server's and goes on in every scene, so that a
/// flight ends with its tournament.
/// </summary>
public sealed partial class TournamentHandler : TSingleton<TournamentHandler>
{
    const string CurrentId = "currentTourId", BestWave = "HighWaveCurrentTournament", BestOfAll = "HighWaveTournament", Claimed = "claim", AllPoints = "ttscore", JoinedLeague = "tourLeague";
    public const int Leagues = 5;

    /// <summary>Something to show anew.</summary>
    public event Action? OnTournamentStateChange;

    IReadOnlyList<TournamentTimeInfo> slots = [];
    IReadOnlyList<TournamentReward> rankRewards = [];

    public TournamentConfig? mTourConfig { get; private set; }
    public TournamentTimeInfo? mTourTimeInfo { get; private set; }
    public TournamentDetail? mTourDetail { get; private set; }
    public EventState State { get; private set; }

    /// <summary>The last question to the server had no answer.</summary>
    public bool IsOffline { get; private set; }

    static DateTime Now => TrustedTime.Instance.UtcNow;

    public static string MyName => SyncDataUtil.GetNameUser(Say(LocalizationKey.title_player));

    /// <summary>It follows the player's strength. Whoever has joined stays where he is until that tournament is paid, whatever he upgrades meanwhile.</summary>
    public static int MyLeague => MGEncryptedData.GetInt(JoinedLeague) is > 0 and var joined ? joined : Math.Clamp(RoomManager.CalcCPRange(), 1, Leagues);

    /// <summary>Others can be looked at, not flown in.</summary>
    public int ViewedLeague { get; private set; }

    public bool IsOwnLeague => ViewedLeague == MyLeague;

    public TimeSpan Left => mTourTimeInfo == null ? TimeSpan.Zero : mTourTimeInfo.EndOf(State) - Now;

    /// <summary>None after the last one of a day.</summary>
    public TimeSpan? UntilNext => slots.FirstOrDefault(static slot => slot.Start > Now)?.Start - Now;

    public static int HighWave => MGEncryptedData.GetInt(BestWave);

    /// <summary>In any tournament.</summary>
    public static int HighestWave => MGEncryptedData.GetInt(BestOfAll);
    public static int Points => MGEncryptedData.GetInt(AllPoints);

    /// <summary>Reads the day's tournaments, the way that league flies them.</summary>
    public void LoadCurrentState(int league = 0)
    {
        int viewed = league == 0 ? MyLeague : league;
        if (viewed != ViewedLeague)
        {
            (ViewedLeague, mTourDetail) = (viewed, null);
            OnTournamentStateChange?.Invoke();
        }
        TournamentReport.Send(() => GameRequests.ReadTournamentConfig.ReadConfig(MyLeague, viewed, reply =>
        {
            // Another league was asked for meanwhile.
            if (viewed != ViewedLeague)
                return;
            IsOffline = reply == null;
            if (reply != null)
            {
                (mTourConfig, rankRewards, slots) = (reply.config, reply.rankRewards!, TournamentTimeInfo.ParseList(reply.config!));
                Choose();
            }
            OnTournamentStateChange?.Invoke();
        }));
    }

    void Choose()
    {
        mTourTimeInfo = TournamentTimeInfo.Choose(slots, Now);
        State = mTourTimeInfo?.StateAt(Now) ?? EventState.Ended;
        if (mTourTimeInfo == null)
            return;
        bool wasOwn = IsOwnLeague;
        if (MGEncryptedData.GetString(CurrentId) != mTourTimeInfo.Id)
            Forget(mTourTimeInfo.Id);
        TournamentDues.Ask();
        // The player may have grown out of the league that he looks at.
        if (wasOwn && !IsOwnLeague)
            LoadCurrentState();
        else
            ReadTournamentDetail();
    }

    /// <summary>A new tournament begins with nothing.</summary>
    static void Forget(string id)
    {
        MGEncryptedData.SetString(CurrentId, id);
        MGEncryptedData.SetInt(BestWave, 0);
        MGEncryptedData.SetInt(JoinedLeague, 0);
        for (int league = 1; league <= Leagues; league++)
            MGEncryptedData.SetInt(Claimed + league, 0);
    }

    readonly AnswerOrder order = new();

    void ReadTournamentDetail()
    {
        (int viewed, int turn) = (ViewedLeague, order.Ask());
        GameRequests.ReadTournamentDetail.ReadDetail(mTourTimeInfo!, viewed, detail =>
        {
            if (viewed != ViewedLeague || !order.Hear(turn))
                return;
            (mTourDetail, IsOffline) = (detail ?? mTourDetail, detail == null);
            OnTournamentStateChange?.Invoke();
        });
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
        Choose();
        // After the last one of a day comes another day.
        if (mTourTimeInfo == null)
            LoadCurrentState(ViewedLeague);
        OnTournamentStateChange?.Invoke();
    }
}
