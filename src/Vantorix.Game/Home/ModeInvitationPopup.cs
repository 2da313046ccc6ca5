namespace Vantorix.Game;

/// <summary>Invites the player once to a mode that was unlocked long ago but never tried.</summary>
public sealed class ModeInvitationPopup : SingletonPopup<ModeInvitationPopup>
{
    /// <summary>The levels between the announcement of a mode and the invitation.</summary>
    const int LevelsBeforeInvitation = 6;

    /// <summary>The wait for <see cref="HomeShopActions"/>. If it opens an offer, there is no invitation.</summary>
    const float SecondsAfterShopOffer = 0.3f;

    const string LastInvitationDayKey = "InvitedOn";

    /// <summary>The modes, each with the save key that records a visit or an invitation.</summary>
    static readonly (HomeEntry Mode, string Key)[] Modes =
    [
        (HomeEntries.Events, SaveKeys.HasPlayedEvent),
        (HomeEntries.Versus, SaveKeys.HasPlayedPvp),
        (HomeEntries.Clan, SaveKeys.HasVisitedClans),
        (HomeEntries.Universe, SaveKeys.HasPlayedUniverse),
        (HomeEntries.Tournament, SaveKeys.HasPlayedTournament),
        (HomeEntries.WorldBoss, SaveKeys.HasPlayedWorldBoss),
    ];

    public Image ModeImage = null!;
    public Text TitleText = null!;
    public Text DescriptionText = null!;

    HomeEntry invitedMode = HomeEntries.Events;

    /// <summary>Shows at most one invitation a day, and only if nothing else is open.</summary>
    public static void InviteIfIdle(HomeScreen home)
    {
        home.RunWhenReadyForPopup(
            HomeShopActions.OfferDelaySeconds,
            () => home.CallLater(Invite, SecondsAfterShopOffer, unscaled: true)
        );

        void Invite()
        {
            if (home.CanAutoOpen && FindUntriedMode() is { } mode)
                Instance.Show(mode);
        }
    }

    /// <summary>Returns the mode to recommend, or null if there is none or the player was invited today.</summary>
    public static HomeEntry? FindUntriedMode()
    {
        if (SaveData.GetInt(LastInvitationDayKey) == GameCalendar.Today)
            return null;
        return Modes
            .FirstOrDefault(static row =>
                HomeEntries.HighestOpenLevel >= row.Mode.AnnounceLevel + LevelsBeforeInvitation
                && row.Mode.IsAvailable
                && HasContent(row.Mode)
                && SaveData.GetInt(row.Key) == 0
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
            return WorldBossStatus.IsActive;
        bool needsServer = mode == HomeEntries.Tournament || mode == HomeEntries.Clan;
        return !needsServer || ServerLink.IsUp;
    }

    /// <summary>
    /// Records that the player has visited a mode or was invited to it, so that no invitation follows.
    /// </summary>
    public static void MarkKnown(HomeEntry mode)
    {
        foreach ((HomeEntry listedMode, string key) in Modes)
        {
            if (listedMode == mode)
                SaveData.SetInt(key, 1);
        }
    }

    public void Show(HomeEntry mode)
    {
        LocalizationManager texts = LocalizationManager.Instance;
        invitedMode = mode;
        MarkKnown(mode);
        SaveData.SetInt(LastInvitationDayKey, GameCalendar.Today);
        ModeImage.Sprite = Sprite.Load(mode.SpriteName);
        TitleText.Value = texts.GetText(mode.TextKey);
        DescriptionText.Value = texts.GetTextOrDefault(mode.DescriptionKey, "");
        Show();
    }

    public void ClickYes() => Hide(invitedMode.Open);

    public void ClickNo()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
