namespace Vantorix.Game;

/// <summary>
/// The day at a glance on the match hub: progress to the next reward, the player's place in today's ranking, and
/// friends who are online. All of it is updated live.
/// </summary>
public sealed class TodayPanel : Component
{
    const float RefreshInterval = 0.5f;
    const float PlaceRequestInterval = 8;

    static readonly Color RisenColor = Color.FromHex("#8DF2AE");
    static readonly Color FallenColor = Color.FromHex("#FFB0A0");
    static readonly Color UnchangedColor = Color.FromHex("#FFE08A");

    public Meter ProgressBar = null!;
    public PrizeTag Prize = null!;
    public Text PlaceText = null!;
    public GameObject RedDot = null!;
    public Image[] FriendImages = [];

    /// <summary>The place that the panel shows; 0 for none.</summary>
    int shownPlace;

    protected override void Start()
    {
        CallRepeatedly(nameof(Show), 0, RefreshInterval, unscaled: true);
        CallRepeatedly(nameof(RequestPlace), 0, PlaceRequestInterval, unscaled: true);
    }

    void Show()
    {
        int next = DailyMatchRewards.NextStep;
        int points = DailyMatchRewards.PointsToday;
        int target = DailyMatchRewards.Steps[next].Points;
        ProgressBar.Show(points / (float)target, $"{FormatNumber(points)} / {FormatNumber(target)}", "green");
        Prize.Show(DailyMatchRewards.Steps[next].Prize, isLocked: !DailyMatchRewards.IsUnlocked(next));
        RedDot.SetActive(DailyMatchRewards.ClaimableCount > 0);
        for (int i = 0; i < FriendImages.Length; i++)
        {
            PlayerInfo? friend = SocialData.OnlineFriends.ElementAtOrDefault(i);
            FriendImages[i].GameObject.SetActive(friend != null);
            if (friend != null)
                FriendImages[i].Sprite = Avatars.GetPicture(friend.Avatar);
        }
    }

    /// <summary>Requests the player's place today. If it has changed, its text changes colour and bounces.</summary>
    void RequestPlace() =>
        MatchRequests.ReadTodaysPlace(reply =>
        {
            if (!this.Exists())
                return;
            int place = reply.PlaceToday;
            PlaceText.Value = place == 0 ? "" : Localize("match_today_place", FormatNumber(place));
            if (shownPlace > 0 && place != shownPlace)
            {
                bool hasRisen = place > 0 && place < shownPlace;
                PlaceText.Color = hasRisen ? RisenColor : FallenColor;
                PlaceText.Transform.LocalScale = new Vector2(1.3f);
                PlaceText.Transform.TweenScale(1, 0.5f).Ease(Ease.OutBack).RunWhilePaused();
            }
            else
            {
                PlaceText.Color = UnchangedColor;
            }
            shownPlace = place;
        });

    public void ClickToday()
    {
        SoundManager.PlayClick();
        MatchTodayPopup.Instance.Show();
    }
}
