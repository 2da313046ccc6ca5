namespace Vantorix.Game;

/// <summary>Invites the player once to a mode that was unlocked long ago but never tried.</summary>
public sealed class UIRecommendPlay : SingletonPopup<UIRecommendPlay>
{
    /// <summary>Levels between the introduction of a mode and the invitation.</summary>
    const int LevelsBeforeInvitation = 6;

    /// <summary>Seconds after the shop's turn to open an offer. If it does, there is no invitation.</summary>
    const float DelayAfterShop = 0.3f;

    /// <summary>The modes, and the save keys that record that they were tried or recommended.</summary>
    static readonly (HomeEntry Mode, string Key)[] Modes =
    [
        (HomeEntries.Events, SaveKeys.FIRST_PLAY_EVENT),
        (HomeEntries.Versus, SaveKeys.FIRST_PLAY_PVP),
        (HomeEntries.Clan, SaveKeys.FIRST_PLAY_CLAN),
        (HomeEntries.Universe, SaveKeys.FIRST_PLAY_UNIVERSE),
        (HomeEntries.Tournament, SaveKeys.FIRST_PLAY_TOURNAMENT),
        (HomeEntries.WorldBoss, SaveKeys.FIRST_PLAY_BOSSWORLD),
    ];

    public Image imgMode = null!;
    public Text txtTitle = null!;
    public Text txtAbout = null!;

    HomeEntry typeShow = HomeEntries.Events;

    const string DayKey = "InvitedOn";

    /// <summary>Shows at most one invitation a day, and only if nothing else is open.</summary>
    public static void Invite(HomeController home) =>
        home.WhenReadyForPopup(
            HomeShopActions.OfferDelay,
            () =>
                home.Invoke(
                    () =>
                    {
                        if (home.CanAutoOpen && Next() is { } mode)
                            Instance.Show(mode);
                    },
                    DelayAfterShop,
                    unscaled: true
                )
        );

    /// <summary>Returns the mode to recommend, or null if there is none or the player was invited today.</summary>
    public static HomeEntry? Next()
    {
        if (MGEncryptedData.GetInt(DayKey) == GameCalendar.Today)
            return null;
        return Modes
            .FirstOrDefault(static row =>
                HomeEntries.Level >= row.Mode.AnnounceLevel + LevelsBeforeInvitation
                && row.Mode.IsNeeded()
                && HasContent(row.Mode)
                && MGEncryptedData.GetInt(row.Key) == 0
            )
            .Mode;
    }

    /// <summary>
    /// Whether there is something to do in the mode. The invitation comes only once, so it must not lead to an empty
    /// screen.
    /// </summary>
    static bool HasContent(HomeEntry mode)
    {
        if (mode == HomeEntries.WorldBoss)
            return HomeEntries.IsBossActive;
        bool needsServer = mode == HomeEntries.Tournament || mode == HomeEntries.Clan;
        return !needsServer || ServerLink.IsUp;
    }

    /// <summary>Records a visit to a mode, after which it needs no invitation.</summary>
    public static void MarkVisited(HomeEntry mode)
    {
        if (Array.Find(Modes, row => row.Mode == mode).Key is { } key)
            MGEncryptedData.SetInt(key, 1);
    }

    public void Show(HomeEntry mode)
    {
        LocalizationManager texts = LocalizationManager.Instance;
        typeShow = mode;
        MarkVisited(mode);
        MGEncryptedData.SetInt(DayKey, GameCalendar.Today);
        imgMode.Sprite = Sprite.Load(mode.Picture);
        txtTitle.Value = texts.GetLocalizedValue(mode.Text);
        txtAbout.Value = texts.GetLocalizedValueWithDefault(mode.AboutKey, "");
        Show();
    }

    public void ClickYes() => Hide(typeShow.Go);

    public void ClickNo()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
