/*
 * Builds the popup of daily reward steps and the tappable faces of online friends. Show fills it
 * once and starts a repeating request for the player's place, whose replies write the two ranking
 * texts. Refresh redraws steps and friends from TodayLadder and DataStorage, and runs on opening,
 * after a successful claim and when Update sees another day.
 */
namespace Vantorix.Game;

/// <summary>Shows the daily rewards for match points, the player's rank, and friends who are online.</summary>
public sealed class UIMatchToday : SingletonPopup<UIMatchToday>
{
    const float SecondsBetweenPlaces = 8, RoomForFirst = 44;

    public TaskList steps = null!;
    public Text txtTime = null!, txtPlace = null!, txtAhead = null!, txtFriends = null!, txtFirst = null!, txtPower = null!;
    public GameObject friends = null!;

    readonly List<FriendFace> faces = [];
    /// <summary>
    /// The day that the steps on screen belong to. Refresh sets it, and Update compares it with
    /// TodayLadder.Day.
    /// </summary>
    int day;

    public void Show()
    {
        Refresh();
        txtPlace.Value = txtAhead.Value = "";
        txtPower.Value = Number(ItemManager.combatPower);
        bool isFirst = ItemManager.GetFirstPvPMatch() == 0;
        txtFirst.GameObject.SetActive(isFirst);
        if (isFirst)
            steps.Get<UIRect>()!.SizeDelta -= new Vector2(0, RoomForFirst);
        // The first request has no delay, so the texts cleared above stay empty only until its
        // reply. Unscaled time keeps the requests going while game time is stopped.
        InvokeRepeating(nameof(AskPlace), 0, SecondsBetweenPlaces, unscaled: true);
        Show(null, true, null);
    }

    void Refresh()
    {
        day = TodayLadder.Day;
        // The first matching state wins: claimed, claimable, open, then locked. Only a claimable
        // step gets a click action; the others pass null.
        steps.Fill(TodayLadder.Steps.Select((step, i) => new TaskEntry(
            TodayLadder.IsOpen(i) ? Say("today_step", Number(step.Points)) : Say("match_needs_power", Number(step.Power)), TodayLadder.Points, step.Points,
            TodayLadder.IsClaimed(i) ? TaskState.Done : TodayLadder.CanClaim(i) ? TaskState.Reached : TodayLadder.IsOpen(i) ? TaskState.Open : TaskState.Locked,
            TodayLadder.PrizesOf(i),
            TodayLadder.CanClaim(i) ? () => Claim(i) : null)), isSorted: false);
        UserDataSocket[] here = [.. DataStorage.listUserOnline.Take(5)];
        txtFriends.Value = here.Length == 0 ? Say("today_no_friends") : "";
        faces.Fill(friends, "UI/FriendFace", here, static (face, friend, _) => face.Show(friend));
    }

    void Claim(int step)
    {
        // Null means that nothing was claimed, so nothing is saved or shown.
        if (TodayLadder.Claim(step) is not { } rewards)
            return;
        MGEncryptedData.Save(false);
        UIRewardAll.instance.Show(rewards);
        Refresh();
    }

    void AskPlace() => GameRequests.mDailyRanking.Request(reply =>
    {
        // The reply can arrive after the popup is destroyed, when its texts must not be touched.
        if (!this.IsAlive())
            return;
        txtPlace.Value = reply.rankD == 0 ? Say("today_no_place") : Say("today_place", Number(reply.rankD));
        txtAhead.Value = reply.aheadD == 0 ? "" : Say("today_ahead", RankingRow.NameOf(reply.ahead), Number(reply.aheadD));
    });

    protected override void Update()
    {
        // The text is assigned only when it differs, not in every frame.
        string time = Say("today_new_in", EventTime.Text(TodayLadder.Left));
        if (txtTime.Value != time)
            txtTime.Value = time;
        // At the start of a new day, unclaimed rewards were already paid. Refresh, so that no button offers them again.
        if (day != TodayLadder.Day)
            Refresh();
    }

    public void ClickPower()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        PanelCPInfo.Instance.Show();
    }

    public void ClickRanking() => HideFor(static () => UIPVPRanking.Open(RankingBoard.Today), static () => Instance.Show());
}

/// <summary>A friend who is online. A tap invites the friend to a match.</summary>
public sealed class FriendFace : Component
{
    public Image face = null!;
    public Text txtName = null!;

    public void Show(UserDataSocket friend, Func<MatchTerms>? terms = null)
    {
        face.Sprite = Avatars.Picture(friend.a);
        this.ShowName(txtName, RankingRow.NameOf(friend.n));
        // The terms are read at the tap, not when the face is drawn. Without a function, the
        // invitation gets null.
        this.LeadsTo(() => UIMatchInvite.Show(friend, terms?.Invoke()));
    }
}
