namespace Vantorix.Game;

/// <summary>
/// Asks the server for news while the home screen is open: unread mails, the clan, and the world boss.
/// </summary>
public sealed class ServerNewsChecks : Component
{
    /// <summary>Seconds between two looks at which of the checks below is due.</summary>
    const float UpdateInterval = 2;
    const float MailCheckInterval = 30;
    const float WorldBossCheckInterval = 120;

    double nextMailCheck;
    double nextWorldBossCheck;

    protected override void Wake() =>
        CallRepeatedly(nameof(CheckServerNews), UpdateInterval, UpdateInterval, unscaled: true);

    /// <summary>
    /// Asks the server for unread mails and other news every half minute, the first time as soon as it is available.
    /// The world boss has an interval of its own.
    /// </summary>
    public void CheckServerNews()
    {
        RefreshWorldBoss();
        if (!ServerLink.IsUp || Time.UnscaledNow < nextMailCheck)
            return;
        nextMailCheck = Time.UnscaledNow + MailCheckInterval;
        MailAndClanNews.Request();
        // Also use the connection for reports that could not be sent before.
        ClanEarnings.SendReports();
    }

    /// <summary>
    /// Asks the server for the world boss now and then, so that its button shows the time and the red dot.
    /// </summary>
    void RefreshWorldBoss()
    {
        if (!HomeEntries.WorldBoss.IsUnlocked || !ServerAnnouncements.IsWorldBossOpen || !ServerLink.IsUp)
            return;
        if (Time.UnscaledNow < nextWorldBossCheck && !WorldBossStatus.IsNextBossDue)
            return;
        nextWorldBossCheck = Time.UnscaledNow + WorldBossCheckInterval;
        WorldBossConnection.RequestState(reply =>
        {
            if (reply == null || !this.Exists())
                return;
            HomeScreen.Instance.RefreshEntries();
            AnnounceLuckyWinner(reply.Boss);
        });
    }

    /// <summary>Announces the lucky winner once for each defeated boss. The winner also gets mail.</summary>
    static void AnnounceLuckyWinner(WorldBoss boss)
    {
        const string AnnouncedKey = "IdUserLucky";
        if (boss.LuckyPlayerId == "" || SaveData.GetInt(AnnouncedKey) == boss.Id)
            return;
        SaveData.SetInt(AnnouncedKey, boss.Id);
        ToastManager.Instance.ShowInTurn(
            boss.LuckyPlayerId == PlayerSession.PlayerId
                ? Localize("world_lucky_own")
                : Localize("world_boss_lucky_pilot", Text.Escape(boss.LuckyPlayerName))
        );
    }
}
