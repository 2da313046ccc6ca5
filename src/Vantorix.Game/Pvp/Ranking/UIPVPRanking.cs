/*
 * Runs the leaderboard scene, from choosing a board to animating the player's change of rank. Open
 * stores the wanted board in a static field and loads the scene, where Start wires the tabs and
 * passes that board to ShowBoard. ShowBoard draws a board from the cache, or requests it and lets
 * the reply fill the cache, draw the rows and start the glide. Replies and the glide run later, so
 * both compare their own board with the one on screen before they touch the view.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>Match leaderboards, in the order of their tabs.</summary>
public enum RankingBoard
{
    /// <summary>
    /// The numeric values are used as tab indexes and as suffixes of the saved places, so a new
    /// order would mix up places that are already stored.
    /// </summary>
    Today,
    League,
    World,
    Arena,
}

/// <summary>
/// Shows the match leaderboards: today, the player's league, the whole season and the arena. The player's own row is
/// always visible. If the player's rank has changed since the last visit, the row glides to its new place.
/// </summary>
public sealed class UIPVPRanking : Component
{
    public const string Scene = "PvPRanking";

    /// <summary>
    /// Up to 12 places the glide takes 0.2 s each; from there on the limit of 2.4 s applies.
    /// </summary>
    const float SecondsPerPlace = 0.2f;
    const float MaxGlideSeconds = 2.4f;
    const float GlideDelay = 0.6f;

    public static UIPVPRanking? instance;

    /// <summary>Whether the player's row is gliding to its new place.</summary>
    public static bool isJumpingRank;

    /// <summary>
    /// Static, so that it survives the scene change. Switching tabs leaves it alone, and Leave
    /// relies on that to find the way back.
    /// </summary>
    static RankingBoard requestedBoard;

    public HangarTab[] tabs = [];
    public RankingList list = null!;
    public RankingRow ownRow = null!;
    public RankingRow mover = null!;
    public GameObject loading = null!;
    public Text txtNotice = null!;

    /// <summary>
    /// Filled by successful replies only, so a board that failed to load is requested again when
    /// its tab is next opened.
    /// </summary>
    readonly Dictionary<RankingBoard, (List<RankingEntry> Rows, RankingEntry Own)> read = [];
    RankingBoard shown;

    static PvPBadge OwnBadge => MatchLevels.BadgeOf(DecodeData.Get(SaveKeys.PVP_POINT));

    public static void Open(RankingBoard board)
    {
        requestedBoard = board;
        WaitScene.LoadScene(Scene);
    }

    protected override void Wake()
    {
        instance = this;
        // The flag is static and would otherwise carry over from an earlier visit.
        isJumpingRank = false;
    }

    protected override void OnDestroy() => isJumpingRank = false;

    protected override void Start()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            RankingBoard board = (RankingBoard)i;
            tabs[i]
                .button.OnClick.Set(() =>
                {
                    SoundManager.PlayClick();
                    ShowBoard(board);
                });
        }
        string league = Localize("ranking_league_" + (int)OwnBadge);
        Text leagueTab = tabs[(int)RankingBoard.League].button.GameObject.Get<Text>()!;
        leagueTab.Value = $"{Localize("ranking_league")}: {league}";
        mover.GameObject.SetActive(false);
        GameObject.WhenOwnLookChanges(() => ShowBoard(shown));
        ShowBoard(requestedBoard);
    }

    void ShowBoard(RankingBoard board)
    {
        shown = board;
        // Ends a running glide, whose loop checks this flag every frame.
        isJumpingRank = false;
        mover.GameObject.SetActive(false);
        for (int i = 0; i < tabs.Length; i++)
            tabs[i].Show(i == (int)board);
        if (read.TryGetValue(board, out (List<RankingEntry> Rows, RankingEntry Own) known))
            Show(known.Rows, known.Own);
        else
            RequestBoard(board);
    }

    void RequestBoard(RankingBoard board)
    {
        // Clears the previous board's rows. Show also hides the loading sign and writes the notice
        // for an empty board, so the next two lines must follow it.
        Show([], RankingEntry.Of(board, null, ""));
        loading.SetActive(true);
        txtNotice.Value = "";
        void Apply(IEnumerable<RankingEntry>? rows, string rank, PvPArenaRecord? ownBest = null)
        {
            // The same board may have been requested twice. Ignore the second response, because it would scroll the
            // list back to the top.
            if (!this.IsAlive() || read.ContainsKey(board))
                return;
            // Null stands for a failed request, whereas an empty list is a valid board without
            // entries.
            if (rows == null)
            {
                if (shown == board)
                    ShowConnectionError();
                return;
            }
            RankingEntry own = RankingEntry.Of(board, null, rank);
            if (ownBest != null)
                own = own with { Score = ownBest.win, Hearts = ownBest.lose };
            // Stored even if another tab is open by now. That tab stays untouched, and this board
            // is later drawn from the cache without a glide.
            read[board] = ([.. rows], own);
            if (shown != board)
                return;
            Show(read[board].Rows, own);
            AnimateRankChange(own.Place);
        }
        // The place is taken from the order of the records: the first one gets "1".
        void ApplyScores(QueryPvPLeaderboardResponse? reply) =>
            Apply(
                reply is { status: ReplyStatus.Ok }
                    ? reply.records.Select(
                        (score, i) => RankingEntry.Of(board, score, (i + 1).ToString(CultureInfo.InvariantCulture))
                    )
                    : null,
                reply?.rank ?? ""
            );
        switch (board)
        {
            case RankingBoard.Today:
                GameRequests.QueryPvPLeaderboard.RequestToday(ApplyScores);
                break;
            case RankingBoard.Arena:
                GameRequests.ReadTopPvPArena.Request(reply =>
                    Apply(
                        reply is { status: ReplyStatus.Ok } ? reply.records.Select(RankingEntry.Of) : null,
                        reply?.rank ?? "",
                        reply?.mine
                    )
                );
                break;
            default:
                // League and World share this request; the first argument tells them apart.
                GameRequests.QueryPvPLeaderboard.RequestLeaderboard(board == RankingBoard.World, OwnBadge, ApplyScores);
                break;
        }
    }

    void ShowConnectionError()
    {
        loading.SetActive(false);
        txtNotice.Value = Localize(LocalizationKey.msg_check_internet);
    }

    void Show(List<RankingEntry> rows, RankingEntry own)
    {
        loading.SetActive(false);
        txtNotice.Value = rows.Count == 0 ? Localize("event_board_empty") : "";
        list.RenderList(rows);
        ownRow.Show(own);
    }

    static string PreviousPlaceKey(RankingBoard board) => SaveKeys.PVP_OLD_RANK_GLOBAL + (int)board;

    /// <summary>
    /// Scrolls to the player's rank. If the previous rank is in the list, too, the player's row glides from there past
    /// the others.
    /// </summary>
    void AnimateRankChange(int newPlace)
    {
        int oldPlace = DecodeData.Get(PreviousPlaceKey(shown));
        // Saved before the checks below, so a place outside the list is remembered as well.
        DecodeData.Set(PreviousPlaceKey(shown), newPlace);
        int count = list.GetItemCount();
        if (newPlace <= 0 || newPlace > count)
            return;
        list.ScrollToPlace(newPlace);
        if (oldPlace <= 0 || oldPlace == newPlace || oldPlace > count)
            return;
        isJumpingRank = true;
        // Goes back to the starting point, since the list was just scrolled to the new place.
        list.ScrollToPlace(oldPlace);
        mover.GameObject.SetActive(true);
        mover.Transform.LocalScale = new Vector2(1.04f);
        RankingEntry own = read[shown].Own;
        mover.Show(own with { Place = oldPlace });
        RankingBoard board = shown;
        float duration = Math.Min(MaxGlideSeconds, SecondsPerPlace * Math.Abs(newPlace - oldPlace));
        // Starts below zero, which clamps progress to 0 and holds the row at its old place for the
        // delay.
        float elapsed = -GlideDelay;
        StartRoutine(Glide());

        System.Collections.IEnumerator Glide()
        {
            int shownPlace = oldPlace;
            while (elapsed < duration && shown == board && isJumpingRank)
            {
                yield return null;
                elapsed += Time.UnscaledDelta;
                float progress = Math.Clamp(elapsed / duration, 0, 1);
                // Eases in and out. From place 8 to 3, a progress of 0.25 becomes about 0.16, so
                // the position is 7.2 and the row shows place 7.
                float easedProgress = progress * progress * (3 - 2 * progress);
                float position = oldPlace + (newPlace - oldPlace) * easedProgress;
                list.ScrollToPlace(position);
                mover.Place(list.OffsetFromMiddle(position));
                int place = (int)MathF.Round(position);
                // Redraws the row and plays the tick only when the rounded place changes, not in
                // every frame.
                if (place == shownPlace)
                    continue;
                shownPlace = place;
                mover.Show(own with { Place = place });
                SoundManager.Instance.PlaySoundUI("match-tick", isOneShot: true);
            }
            // ShowBoard has already reset the row and the flag, and a glide on the other board may
            // be using them now.
            if (shown != board)
                yield break;
            mover.GameObject.SetActive(false);
            isJumpingRank = false;
        }
    }

    public void ClickBack()
    {
        SoundManager.PlayClick();
        Leave();
    }

    /// <summary>Returns to the screen from which the player came.</summary>
    internal static bool Leave()
    {
        WaitScene.LoadScene(requestedBoard == RankingBoard.Arena ? ArenaHome.Scene : MatchHub.Scene);
        return true;
    }
}
