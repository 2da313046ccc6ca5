namespace Vantorix.Game;

/// <summary>
/// The weekly hunt on the map and on the loadout screen. A tap claims a finished step, or else opens the overview of
/// all steps.
/// </summary>
public sealed class HuntPanel : Component
{
    public Image icon = null!;
    public Image back = null!;
    public Meter bar = null!;
    public Text line = null!;
    public Button button = null!;

    /// <summary>Whether to show when the week ends instead of the hunt's name.</summary>
    public bool showsEndTime;

    int shownItems = -1;

    protected override void Start()
    {
        if (!WeeklyQuestManager.IsOpen)
        {
            GameObject.SetActive(false);
            return;
        }
        WeeklyQuestManager.BeginWeek();
        button.OnClick.Set(Click);
        Refresh();
    }

    protected override void Update()
    {
        if (WeeklyQuestManager.Left <= TimeSpan.Zero)
        {
            WeeklyQuestManager.BeginWeek();
            Refresh();
        }
        string text = CurrentText();
        if (line.Value == text && shownItems == WeeklyQuestManager.Items)
            return;
        line.Value = text;
        Refresh();
    }

    string CurrentText()
    {
        TimeSpan cooldown = WeeklyQuestManager.Cooldown;
        if (cooldown > TimeSpan.Zero)
            return EventTime.Text(cooldown);
        if (WeeklyQuestManager.CanClaim)
            return Localize("btn_claim");
        return showsEndTime && WeeklyQuestManager.HasBegun ? WeeklyQuestManager.EndText : Localize("hunt_title");
    }

    void Refresh()
    {
        bool canClaim = WeeklyQuestManager.CanClaim;
        shownItems = WeeklyQuestManager.Items;
        icon.Sprite = WeeklyQuestManager.ItemPicture;
        icon.Color = Color.White.WithAlpha(WeeklyQuestManager.IsHunting ? 1 : 0.4f);
        back.Sprite = Sprite.Load(canClaim ? "ui/panel-card-selected" : "ui/panel-card");
        GameObject.GetOrAdd<Pulse>().Enabled = canClaim;
        int target = WeeklyQuestManager.Current.target;
        bar.Show(shownItems / (float)target, $"{shownItems}/{target}", canClaim ? "green" : "blue");
    }

    void Click()
    {
        if (WeeklyQuestManager.Claim() is not { } rewards)
        {
            SoundManager.PlayClick();
            UIWeeklyQuestInfo.Instance.Show();
            return;
        }
        SoundManager.instance.PlaySoundUI(Sounds.SOUND_DAILY_SUCCESS);
        MGEncryptedData.Save(false);
        UIRewardAll.instance.isShowEvent = ItemManager.isCurrentEvent;
        UIRewardAll.instance.Show(rewards);
        Refresh();
    }
}
