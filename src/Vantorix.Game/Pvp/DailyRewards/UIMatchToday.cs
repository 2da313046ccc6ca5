/*
 * Lists the steps of DailyTrack for claiming, next to the rank, the combat power and up to five
 * online friends. Show fills the popup and starts the repeating rank request. Refresh rebuilds the
 * list and the friends, and runs again after a claim and when Update finds that the day has
 * changed. Each friend is drawn by a FriendFace, which opens an invitation when tapped.
 */
namespace Vantorix.Game;

/// <summary>Shows the daily rewards for match points, the player's rank, and friends who are online.</summary>
public sealed class UIMatchToday : SingletonPopup<UIMatchToday>
{
    const float RankRequestInterval = 8;
    const float FirstMatchTextHeight = 44;
    const int MaxFriends = 5;

    public TaskList steps = null!;
    public Text txtTime = null!;
    public Text txtPlace = null!;
    public Text txtAhead = null!;
    public Text txtFriends = null!;
    public Text txtFirst = null!;
    public Text txtPower = null!;
    public GameObject friends = null!;

    readonly List<FriendFace> faces = [];
    /// <summary>
    /// The day for which the list was last built.
    /// </summary>
    int day;

    public void Show()
    {
        Refresh();
        // Clears the texts of an earlier opening, which would otherwise stay until the next reply.
        txtPlace.Value = "";
        txtAhead.Value = "";
        txtPower.Value = Number(ItemManager.combatPower);
        bool isFirstMatchOpen = ItemManager.GetFirstPvPMatch() == 0;
        txtFirst.GameObject.SetActive(isFirstMatchOpen);
        if (isFirstMatchOpen)
            steps.Get<UIRect>()!.SizeDelta -= new Vector2(0, FirstMatchTextHeight);
        InvokeRepeating(nameof(RequestRank), 0, RankRequestInterval, unscaled: true);
        ShowOnTop();
    }

    void Refresh()
    {
        day = DailyTrack.Day;
        steps.Fill(DailyTrack.Steps.Select(EntryOf), isSorted: false);
        UserDataSocket[] onlineFriends = [.. DataStorage.listUserOnline.Take(MaxFriends)];
        txtFriends.Value = onlineFriends.Length == 0 ? Localize("today_no_friends") : "";
        faces.Fill(friends, "UI/FriendFace", onlineFriends, static (face, friend, _) => face.Show(friend));
    }

    /// <summary>
    /// The index from Select serves as the step number for DailyTrack, also in the click handler.
    /// Steps that cannot be claimed get no handler.
    /// </summary>
    TaskEntry EntryOf(DailyTrackStep step, int index)
    {
        string title = DailyTrack.IsOpen(index)
            ? Localize("today_step", Number(step.Points))
            : Localize("match_needs_power", Number(step.Power));
        return new TaskEntry(
            title,
            DailyTrack.Points,
            step.Points,
            StateOf(index),
            DailyTrack.PrizesOf(index),
            DailyTrack.CanClaim(index) ? () => Claim(index) : null
        );
    }

    static TaskState StateOf(int step)
    {
        // Comes first, so that a claimed step counts as Done whatever its points or power are now.
        if (DailyTrack.IsClaimed(step))
            return TaskState.Done;
        if (DailyTrack.CanClaim(step))
            return TaskState.Reached;
        return DailyTrack.IsOpen(step) ? TaskState.Open : TaskState.Locked;
    }

    void Claim(int step)
    {
        // Without rewards, nothing is saved or shown and the list stays as it is.
        if (DailyTrack.Claim(step) is not { } rewards)
            return;
        MGEncryptedData.Save(false);
        UIRewardAll.instance.Show(rewards);
        // The entries keep the state they were built with, so the claimed step needs a rebuild to
        // lose its handler.
        Refresh();
    }

    void RequestRank() =>
        GameRequests.mDailyRanking.Request(reply =>
        {
            if (!this.IsAlive())
                return;
            txtPlace.Value =
                reply.rankD == 0 ? Localize("today_no_place") : Localize("today_place", Number(reply.rankD));
            // Independent of the rank above: 0 here means that there is no player ahead to name,
            // and the line stays empty.
            txtAhead.Value =
                reply.aheadD == 0 ? "" : Localize("today_ahead", RankingRow.NameOf(reply.ahead), Number(reply.aheadD));
        });

    protected override void Update()
    {
        string time = Localize("today_new_in", EventTime.Text(DailyTrack.Left));
        // Runs every frame, but sets the text only when the formatted time differs.
        if (txtTime.Value != time)
            txtTime.Value = time;
        // At the start of a new day, unclaimed rewards were already paid. Refresh, so that no button offers them again.
        if (day != DailyTrack.Day)
            Refresh();
    }

    public void ClickPower()
    {
        SoundManager.PlayClick();
        PanelCPInfo.Instance.Show();
    }

    /// <summary>
    /// Coming back calls Show again, which rebuilds the list and empties the rank until a new
    /// reply.
    /// </summary>
    public void ClickRanking() =>
        HideUntilReturn(static () => UIPVPRanking.Open(RankingBoard.Today), static () => Instance.Show());
}

/// <summary>A friend who is online. A tap invites the friend to a match.</summary>
public sealed class FriendFace : Component
{
    public Image face = null!;
    public Text txtName = null!;

    /// <summary>
    /// The terms are passed as a function and read at the tap, so the invitation gets those that
    /// apply then. Without a function, as in the popup above, it gets null.
    /// </summary>
    public void Show(UserDataSocket friend, Func<MatchTerms>? terms = null)
    {
        face.Sprite = Avatars.Picture(friend.a);
        this.ShowName(txtName, RankingRow.NameOf(friend.n));
        this.OpenOnTap(() => UIMatchInvite.Show(friend, terms?.Invoke()));
    }
}
