/*
 * Turns the steps of DailyMatchRewards into a list in which reached steps can be tapped to claim
 * them. Show fills the popup and starts a repeating request for the ranking place. Refresh
 * rebuilds only the list and the friends, and runs again after a claim and when Update notices a
 * new day. Points, claims and unlocks stay in DailyMatchRewards and are read again at each
 * rebuild.
 */
namespace Vantorix.Game;

/// <summary>
/// Shows the daily rewards for match points, the player's place in today's ranking, and friends who are online.
/// </summary>
public sealed class MatchTodayPopup : SingletonPopup<MatchTodayPopup>
{
    const float PlaceRequestInterval = 8;
    const float FirstMatchTextHeight = 44;
    const int MaxFriends = 5;

    public TaskList RewardList = null!;
    public Text TimeLeftText = null!;
    public Text PlaceText = null!;
    public Text PlayerAheadText = null!;
    public Text NoFriendsText = null!;
    public Text FirstMatchText = null!;
    public Text CombatPowerText = null!;
    public GameObject FriendRow = null!;

    readonly List<FriendButton> friendButtons = [];
    int shownDay;

    public void Show()
    {
        // Building the entries reads PointsToday, which can begin a new day and clear the
        // first-match flag, so that flag is read only afterwards.
        Refresh();
        PlaceText.Value = "";
        PlayerAheadText.Value = "";
        CombatPowerText.Value = FormatNumber(PlayerSession.CombatPower);
        // The first match of the day has a reward of its own. Until the player has it, a line below the list says so.
        bool hasRewardForFirstMatch = !MatchRecords.HasPlayedFirstMatchToday();
        FirstMatchText.GameObject.SetActive(hasRewardForFirstMatch);
        UIRect listBox = RewardList.Get<UIRect>()!;
        // The same popup is shown repeatedly. Without a reset before the subtraction, each opening
        // before the first match would take another 44 off the list.
        ResetBox(listBox);
        if (hasRewardForFirstMatch)
            listBox.SizeDelta -= new Vector2(0, FirstMatchTextHeight);
        // Show also runs on return from the ranking, so an earlier series of requests is stopped
        // before a new one starts.
        CancelCalls(nameof(RequestPlace));
        CallRepeatedly(nameof(RequestPlace), 0, PlaceRequestInterval, unscaled: true);
        ShowOnTop();
    }

    void Refresh()
    {
        // Noted before the list is built: if midnight falls in between, Update still sees a
        // difference and refreshes again.
        shownDay = DailyMatchRewards.Day;
        RewardList.ShowTasks(DailyMatchRewards.Steps.Select(CreateRewardEntry), isSorted: false);
        PlayerInfo[] onlineFriends = [.. SocialData.OnlineFriends.Take(MaxFriends)];
        NoFriendsText.Value = onlineFriends.Length == 0 ? Localize("match_today_no_friends") : "";
        friendButtons.Fill(FriendRow, "UI/FriendButton", onlineFriends, static (face, friend, _) => face.Show(friend));
    }

    /// <summary>
    /// The index is the position in Steps, by which DailyMatchRewards identifies a step. A locked
    /// step names its combat power instead of its points: with 70,000, index 3 asks for 80,000 and
    /// not for 170 points.
    /// </summary>
    TaskEntry CreateRewardEntry(DailyMatchReward step, int index)
    {
        string title = DailyMatchRewards.IsUnlocked(index)
            ? Localize("match_today_points", FormatNumber(step.Points))
            : Localize("match_needs_power", FormatNumber(step.MinCombatPower));
        return new TaskEntry(
            title,
            Progress: DailyMatchRewards.PointsToday,
            Target: step.Points,
            GetState(index),
            DailyMatchRewards.GetPrizes(index),
            OnClick: DailyMatchRewards.CanClaim(index) ? () => Claim(index) : null
        );
    }

    static TaskState GetState(int step)
    {
        // Tested first because CanClaim is false for a claimed step, which would otherwise pass
        // for Open or Locked.
        if (DailyMatchRewards.IsClaimed(step))
            return TaskState.Claimed;
        if (DailyMatchRewards.CanClaim(step))
            return TaskState.Claimable;
        return DailyMatchRewards.IsUnlocked(step) ? TaskState.Open : TaskState.Locked;
    }

    void Claim(int step)
    {
        // Claim checks again at the tap. If a new day has begun since the list was built, the
        // points are back at 0 and the result is null.
        if (DailyMatchRewards.Claim(step) is not { } rewards)
            return;
        SaveData.Save();
        RewardPopup.Instance.Show(rewards);
        Refresh();
    }

    /// <summary>Requests the player's place today, and who is directly ahead.</summary>
    void RequestPlace() =>
        MatchRequests.ReadTodaysPlace(reply =>
        {
            // The reply comes later, when the popup may already be destroyed.
            if (!this.Exists())
                return;
            PlaceText.Value =
                reply.PlaceToday == 0
                    ? Localize("match_today_no_place")
                    : Localize("match_today_place", FormatNumber(reply.PlaceToday));
            PlayerAheadText.Value =
                reply.PointsOfPlayerAhead == 0
                    ? ""
                    : Localize(
                        "match_today_ahead",
                        RankingRow.GetDisplayName(reply.NameAhead),
                        FormatNumber(reply.PointsOfPlayerAhead)
                    );
        });

    protected override void Update()
    {
        string time = Localize("match_today_new_day", EventTime.FormatTimeLeft(DailyMatchRewards.TimeToNextDay));
        if (TimeLeftText.Value != time)
            TimeLeftText.Value = time;
        // At the start of a new day, unclaimed rewards were already paid. Refresh, so that no button offers them again.
        if (shownDay != DailyMatchRewards.Day)
            Refresh();
    }

    public void ClickPower()
    {
        SoundManager.PlayClick();
        CombatPowerInfoPopup.Instance.Show();
    }

    public void ClickRanking() =>
        HideUntilReturn(static () => MatchRankingScreen.Open(RankingBoard.Today), static () => Instance.Show());
}
