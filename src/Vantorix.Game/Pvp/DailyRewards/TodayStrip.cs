/*
 * Keeps a small panel current with two independent timers. Show redraws the progress, prize, dot
 * and friends twice a second, while RequestRank asks for the rank every 8 seconds and compares it
 * with the previous reply. Both run on unscaled time, so a changed time scale does not slow them.
 */
namespace Vantorix.Game;

/// <summary>
/// The day at a glance on the match hub: progress to the next reward, the player's rank, which is updated live, and
/// friends who are online.
/// </summary>
public sealed class TodayStrip : Component
{
    const float RefreshInterval = 0.5f;
    const float RankRequestInterval = 8;

    static readonly Color RisenColor = Color.Hex("#8DF2AE");
    static readonly Color FallenColor = Color.Hex("#FFB0A0");
    static readonly Color UnchangedColor = Color.Hex("#FFE08A");

    public Meter bar = null!;
    public PrizeTag prize = null!;
    public Text txtPlace = null!;
    public GameObject dot = null!;
    public Image[] friends = [];

    /// <summary>
    /// Rank from the last reply; 0 before the first one or when the player has no rank.
    /// </summary>
    int place;

    protected override void Start()
    {
        InvokeRepeating(nameof(Show), 0, RefreshInterval, unscaled: true);
        InvokeRepeating(nameof(RequestRank), 0, RankRequestInterval, unscaled: true);
    }

    void Show()
    {
        int next = DailyTrack.Next;
        int points = DailyTrack.Points;
        int target = DailyTrack.Steps[next].Points;
        // The cast prevents integer division: 30 of 50 points give 0.6, not 0.
        bar.Show(points / (float)target, $"{Number(points)} / {Number(target)}", "green");
        prize.Show(DailyTrack.Steps[next].Prize, isLocked: !DailyTrack.IsOpen(next));
        dot.SetActive(DailyTrack.ClaimableCount > 0);
        for (int i = 0; i < friends.Length; i++)
        {
            // Null past the end of the list, so images without a friend are hidden.
            UserDataSocket? friend = DataStorage.listUserOnline.ElementAtOrDefault(i);
            friends[i].GameObject.SetActive(friend != null);
            if (friend != null)
                friends[i].Sprite = Avatars.Picture(friend.a);
        }
    }

    void RequestRank() =>
        GameRequests.mDailyRanking.Request(reply =>
        {
            if (!this.IsAlive())
                return;
            int rank = reply.rankD;
            txtPlace.Value = rank == 0 ? "" : Localize("today_place", Number(rank));
            // A smaller rank is better: 8 to 5 is a rise, while 5 to 8 or 5 to 0 is a fall. The
            // first rank after 0 has nothing to compare with and gets the neutral colour.
            if (place > 0 && rank != place)
            {
                bool hasRisen = rank > 0 && rank < place;
                txtPlace.Color = hasRisen ? RisenColor : FallenColor;
                txtPlace.Transform.LocalScale = new Vector2(1.3f);
                txtPlace.Transform.TweenScale(1, 0.5f).Ease(Ease.OutBack).Unscaled();
            }
            else
            {
                txtPlace.Color = UnchangedColor;
            }
            place = rank;
        });

    public void ClickToday()
    {
        SoundManager.PlayClick();
        UIMatchToday.Instance.Show();
    }
}
