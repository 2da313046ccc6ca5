namespace Vantorix.Game;

public enum HomePlace
{
    Top,
    Middle,
    Bottom,
    Left,
    Right,
}

/// <summary>
/// An entry of the home screen: its button, unlock level, announcement and red dot. Each one is a static field of <see
/// cref="HomeEntries"/>, in a file in the folder of its feature.
/// </summary>
public sealed class HomeEntry(string text, string picture, HomePlace place, int order)
{
    public string TextKey => text;
    public string SpriteName => picture;

    /// <summary>Returns the palette of the icon, if it is not always the same.</summary>
    public Func<string>? SpritePalette { get; init; }
    public HomePlace Place => place;
    public int Order => order;

    /// <summary>The name of the field in <see cref="HomeEntries"/>. The button has the same name.</summary>
    public string Name { get; internal set; } = "";

    /// <summary>The text key of the description that announces the entry.</summary>
    public string DescriptionKey => "home_about_" + Name;

    /// <summary>The entry is unlocked once the player's next campaign level is at least this one.</summary>
    public int UnlockLevel { get; init; } = 1;

    /// <summary>
    /// The level at which the entry is announced as new. Until then, it shows no red dot. Each level announces only one
    /// entry, so some are announced later than they are unlocked.
    /// </summary>
    public int AnnounceLevel
    {
        get => field == 0 ? UnlockLevel : field;
        init;
    }

    /// <summary>The scene that the entry opens. Empty if <see cref="OpenAction"/> does everything.</summary>
    public string Scene { get; init; } = "";
    public Action? OpenAction { get; init; }

    /// <summary>
    /// Whether the button is needed at the moment. Some come and go, such as those of a limited offer or a waiting
    /// gift.
    /// </summary>
    public Func<bool> IsNeeded { get; init; } = static () => true;

    /// <summary>
    /// How many things the player can collect there, or buy without touching savings. They cause a red dot until the
    /// player has seen them. Shop offers and things to look at do not count.
    /// </summary>
    public Func<int> NewsCount { get; init; } = static () => 0;

    /// <summary>Sets <see cref="NewsCount"/> to 1 or 0, for entries where the number does not matter.</summary>
    public Func<bool> HasNews
    {
        init => NewsCount = () => value() ? 1 : 0;
    }

    /// <summary>
    /// Whether something has started there that the player has not seen. The button gets the same priority as one with
    /// a red dot, but no dot.
    /// </summary>
    public Func<bool> HasUnseenEvent { get; init; } = static () => false;

    /// <summary>
    /// Whether the player should return there today. After a visit the red dot is gone, but the button still takes
    /// priority over ordinary ones.
    /// </summary>
    public Func<bool> ShouldReturnToday { get; init; } = static () => false;

    /// <summary>Returns a short text for the button, such as the time left.</summary>
    public Func<string>? Note { get; init; }

    public bool IsUnlocked => HomeEntries.HighestOpenLevel >= UnlockLevel;

    /// <summary>
    /// Whether the player can go there now. Links from other screens have to check this, too, because the server's
    /// operator may have disabled the feature.
    /// </summary>
    public bool IsAvailable => IsUnlocked && IsNeeded();

    /// <summary>
    /// Whether the button shows a red dot: there is news that the player has not seen. This also keeps <see
    /// cref="SeenNews"/> up to date.
    /// </summary>
    public bool HasRedDot => HomeEntries.HighestOpenLevel >= AnnounceLevel && SeenNews.UpdateRedDot(Name, NewsCount());

    /// <summary>If there is not enough room for all buttons, those with the highest number are shown.</summary>
    public int Urgency
    {
        get
        {
            if (HasRedDot || HasUnseenEvent())
                return 2;
            return ShouldReturnToday() ? 1 : 0;
        }
    }

    /// <summary>Marks the entry as visited, so that it is not announced any more.</summary>
    public void MarkSeen()
    {
        NewFeatureAnnouncement.SetLevelAnnounced(AnnounceLevel, true);
        SeenNews.MarkSeen(Name, NewsCount());
    }

    /// <summary>Opens the entry, or tells the player why it is locked. All buttons that lead there use this.</summary>
    public void Open()
    {
        SoundManager.PlayClick();
        if (!IsUnlocked)
        {
            ToastManager.Instance.Show(Localize(LocalizationKey.msg_pass_x_lv_campaign_first, UnlockLevel - 1));
            return;
        }
        ModeInvitationPopup.MarkKnown(this);
        OpenAction?.Invoke();
        MarkSeen();
        if (Scene.Length == 0)
            return;
        OpenScreens.IsHomeOpen = false;
        MapModeList.HasOpenedCurrentMode = CampaignMap.Instance != null;
        LoadingOverlay.LoadScene(Scene);
    }
}
