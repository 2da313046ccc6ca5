namespace Vantorix.Game;

public sealed partial class StartupRequests
{
    /// <summary>Requests everything that the operator has set for all players: the three values above.</summary>
    internal void RequestOperatorSettings()
    {
        ServerLink.RequestTextUntilAnswered(
            ServerEndpoints.Settings + "Control",
            this,
            static answer =>
            {
                if (Parse<FeatureSwitches>(answer) is { } switches)
                    ApplyFeatureSwitches(switches);
            }
        );
        ServerLink.RequestTextUntilAnswered(
            ServerEndpoints.Settings + "Offers",
            this,
            static answer => ServerAnnouncements.OperatorOffers = Parse<OperatorOffers>(answer) ?? new()
        );
        ServerLink.RequestTextUntilAnswered(
            ServerEndpoints.Settings + "Guides",
            this,
            static answer => ServerAnnouncements.GuidePages = Parse<GuidePages>(answer) ?? []
        );
    }

    /// <summary>
    /// Stores the switches, and applies those that need more than that. The other features look up their switch in
    /// <see cref="ServerAnnouncements.FeatureSwitches"/>, or only the server needs it.
    /// </summary>
    internal static void ApplyFeatureSwitches(FeatureSwitches switches)
    {
        ServerAnnouncements.FeatureSwitches = switches;
        ServerAnnouncements.HasClans = switches.Clans != 0;
        ServerAnnouncements.IsWorldBossOpen = switches.BossMode != 0;
        if (switches.OperatorNotices != 0)
            OperatorNoticeRequest.Send();
        RefreshHome();
    }
}
