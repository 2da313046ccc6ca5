using System.Collections;

namespace Vantorix.Game;

/// <summary>Match leaderboards, in the order of their tabs.</summary>
public enum RankingBoard
{
    Today,
    League,
    World,
    Arena,
}

/// <summary>
/// Shows the match leaderboards: today, the player's league, the whole season and the arena. The player's own row is
/// always visible. If the player's place has changed since the last visit, the row glides to the new one.
/// </summary>
public sealed class MatchRankingScreen : Component
{
    public const string Scene = "MatchRanking";

    const float SecondsPerPlace = 0.2f;
    const float MaxGlideSeconds = 2.4f;
    const float GlideDelay = 0.6f;
    const float GlidingRowScale = 1.04f;

    public static MatchRankingScreen? Instance;

    /// <summary>
    /// Whether the player's row is gliding to its new place. When another board is opened, this becomes false, which
    /// ends the animation.
    /// </summary>
    public static bool IsRowGliding { get; private set; }

    static RankingBoard requestedBoard;

    public HangarTab[] BoardTabs = [];
    public RankingList RankingList = null!;
    public RankingRow OwnRow = null!;
    public RankingRow GlidingRow = null!;
    public GameObject LoadingNotice = null!;
    public Text NoticeText = null!;

    readonly Dictionary<RankingBoard, (List<RankingEntry> Rows, RankingEntry Own)> loadedBoards = [];
    RankingBoard shownBoard;

    static MatchLeague OwnLeague => MatchPointLevels.GetLeague(ProtectedData.Get(SaveKeys.PvpPoints));

    static MatchRankingScreen() => World.OnReset(static () => requestedBoard = default);

    public static void Open(RankingBoard board)
    {
        requestedBoard = board;
        LoadingOverlay.LoadScene(Scene);
    }

    protected override void Wake()
    {
        Instance = this;
        IsRowGliding = false;
    }

    protected override void OnDestroy() => IsRowGliding = false;

    protected override void Start()
    {
        for (int i = 0; i < BoardTabs.Length; i++)
        {
            RankingBoard board = (RankingBoard)i;
            BoardTabs[i]
                .Button.Clicked.SetOnlyListener(() =>
                {
                    SoundManager.PlayClick();
                    ShowBoard(board);
                });
        }
        string league = Localize("match_ranking_league_" + (int)OwnLeague);
        Text leagueTab = BoardTabs[(int)RankingBoard.League].Button.GameObject.Get<Text>()!;
        leagueTab.Value = $"{Localize("match_ranking_league")}: {league}";
        GlidingRow.GameObject.SetActive(false);
        GameObject.RefreshWhenOwnLookChanges(() => ShowBoard(shownBoard));
        ShowBoard(requestedBoard);
    }

    void ShowBoard(RankingBoard board)
    {
        shownBoard = board;
        IsRowGliding = false;
        GlidingRow.GameObject.SetActive(false);
        for (int i = 0; i < BoardTabs.Length; i++)
            BoardTabs[i].SetOpen(i == (int)board);
        if (loadedBoards.TryGetValue(board, out (List<RankingEntry> Rows, RankingEntry Own) known))
            Show(known.Rows, known.Own);
        else
            RequestBoard(board);
    }

    void RequestBoard(RankingBoard board)
    {
        Show([], RankingEntry.CreateOwn(board, placeText: ""));
        LoadingNotice.SetActive(true);
        NoticeText.Value = "";
        switch (board)
        {
            case RankingBoard.Today:
                MatchRequests.ReadTodaysRanking(reply => ReceiveScores(board, reply));
                break;
            case RankingBoard.Arena:
                ArenaRequests.ReadRanking(ReceiveArenaRuns);
                break;
            default:
                MatchRequests.ReadSeasonRanking(
                    board == RankingBoard.World,
                    OwnLeague,
                    reply => ReceiveScores(board, reply)
                );
                break;
        }
    }

    void ReceiveScores(RankingBoard board, ReadMatchLeaderboardResponse? reply)
    {
        if (!IsMissing(board))
            return;
        if (reply is not { Status: ReplyStatus.Ok })
        {
            ShowConnectionError(board);
            return;
        }
        List<RankingEntry> rows = [];
        foreach (MatchPointsScore score in reply.Rows)
            rows.Add(RankingEntry.Of(board, score, place: rows.Count + 1));
        AddBoard(board, rows, RankingEntry.CreateOwn(board, reply.OwnPlace));
    }

    void ReceiveArenaRuns(ReadArenaLeaderboardResponse? reply)
    {
        if (!IsMissing(RankingBoard.Arena))
            return;
        if (reply is not { Status: ReplyStatus.Ok })
        {
            ShowConnectionError(RankingBoard.Arena);
            return;
        }
        RankingEntry own = RankingEntry.CreateOwn(RankingBoard.Arena, reply.OwnPlace);
        if (reply.OwnBestRun is { } bestRun)
            own = own with { Score = bestRun.Wins, Hearts = bestRun.HeartsLeft };
        AddBoard(RankingBoard.Arena, [.. reply.Rows.Select(RankingEntry.Of)], own);
    }

    /// <summary>
    /// Whether the board has not been received yet. It may have been requested twice, and showing the second response
    /// would scroll the list back to the top.
    /// </summary>
    bool IsMissing(RankingBoard board) => this.Exists() && !loadedBoards.ContainsKey(board);

    void AddBoard(RankingBoard board, List<RankingEntry> rows, RankingEntry own)
    {
        loadedBoards[board] = (rows, own);
        if (shownBoard != board)
            return;
        Show(rows, own);
        ScrollToOwnPlace(own.Place);
    }

    void ShowConnectionError(RankingBoard board)
    {
        if (shownBoard != board)
            return;
        LoadingNotice.SetActive(false);
        NoticeText.Value = Localize(LocalizationKey.msg_check_internet);
    }

    void Show(List<RankingEntry> rows, RankingEntry own)
    {
        LoadingNotice.SetActive(false);
        NoticeText.Value = rows.Count == 0 ? Localize("event_ranking_empty") : "";
        RankingList.ShowEntries(rows);
        OwnRow.Show(own);
    }

    static string GetPreviousPlaceKey(RankingBoard board) => SaveKeys.PreviousGlobalPvpRank + (int)board;

    /// <summary>
    /// Scrolls to the player's place. If it has changed since the last visit, and both the old and the new one are in
    /// the list, the player's row glides from one to the other.
    /// </summary>
    void ScrollToOwnPlace(int newPlace)
    {
        int oldPlace = ProtectedData.Get(GetPreviousPlaceKey(shownBoard));
        ProtectedData.Set(GetPreviousPlaceKey(shownBoard), newPlace);
        if (!IsInList(newPlace))
            return;
        bool hasMoved = IsInList(oldPlace) && oldPlace != newPlace;
        if (hasMoved)
            StartGliding(oldPlace, newPlace);
        else
            RankingList.ScrollToPlace(newPlace);
    }

    bool IsInList(int place) => place > 0 && place <= RankingList.GetEntryCount();

    /// <summary>Shows the list at the old place, and lets a copy of the player's row glide to the new one.</summary>
    void StartGliding(int oldPlace, int newPlace)
    {
        IsRowGliding = true;
        RankingList.ScrollToPlace(oldPlace);
        GlidingRow.GameObject.SetActive(true);
        GlidingRow.Transform.LocalScale = new Vector2(GlidingRowScale);
        RankingEntry own = loadedBoards[shownBoard].Own;
        GlidingRow.Show(own with { Place = oldPlace });
        StartRoutine(GlideOwnRow(shownBoard, own, oldPlace, newPlace));
    }

    IEnumerator GlideOwnRow(RankingBoard board, RankingEntry own, int oldPlace, int newPlace)
    {
        float duration = Math.Min(MaxGlideSeconds, SecondsPerPlace * Math.Abs(newPlace - oldPlace));
        float elapsed = -GlideDelay;
        int shownPlace = oldPlace;
        while (elapsed < duration && shownBoard == board && IsRowGliding)
        {
            yield return null;
            elapsed += Time.UnscaledDelta;
            float progress = Math.Clamp(elapsed / duration, 0, 1);
            // Start and end slowly.
            float easedProgress = progress * progress * (3 - 2 * progress);
            float place = oldPlace + (newPlace - oldPlace) * easedProgress;
            RankingList.ScrollToPlace(place);
            GlidingRow.MoveTo(RankingList.GetOffsetFromMiddle(place));
            int nearestPlace = (int)MathF.Round(place);
            if (nearestPlace == shownPlace)
                continue;
            shownPlace = nearestPlace;
            GlidingRow.Show(own with { Place = nearestPlace });
            SoundManager.Instance.PlayInterfaceSound("match-tick", isOneShot: true);
        }
        if (shownBoard != board)
            yield break;
        GlidingRow.GameObject.SetActive(false);
        IsRowGliding = false;
    }

    public void ClickBack()
    {
        SoundManager.PlayClick();
        ReturnToPreviousScreen();
    }

    /// <summary>
    /// Goes back to the screen from which the player came. Always returns true, which tells <see cref="BackRules"/>
    /// that the back key has been handled.
    /// </summary>
    internal static bool ReturnToPreviousScreen()
    {
        LoadingOverlay.LoadScene(requestedBoard == RankingBoard.Arena ? ArenaScreen.Scene : MatchHub.Scene);
        return true;
    }
}
