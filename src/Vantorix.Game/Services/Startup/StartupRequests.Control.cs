namespace Vantorix.Game;

public partial class GameState
{
    /// <summary>Features that the operator has switched off for everybody.</summary>
    public static FeatureSwitches FeatureSwitches = new();

    /// <summary>Offers that the operator has scheduled. They replace the automatic ones.</summary>
    public static OperatorOffers OperatorOffers = new();

    /// <summary>Web pages on which the operator explains the game.</summary>
    public static GuidePages GuidePages = [];
}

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
            static answer => GameState.OperatorOffers = Parse<OperatorOffers>(answer) ?? new()
        );
        ServerLink.RequestTextUntilAnswered(
            ServerEndpoints.Settings + "Guides",
            this,
            static answer => GameState.GuidePages = Parse<GuidePages>(answer) ?? []
        );
    }

    /// <summary>
    /// Stores the switches, and applies those that need more than that. The other features look up their switch in
    /// <see cref="GameState.FeatureSwitches"/>, or only the server needs it.
    /// </summary>
    internal static void ApplyFeatureSwitches(FeatureSwitches switches)
    {
        GameState.FeatureSwitches = switches;
        GameState.HasClans = switches.Clans != 0;
        GameState.IsWorldBossOpen = switches.BossMode != 0;
        if (switches.OperatorMessages != 0)
            GameRequests.OperatorNotice.RequestNotice();
        RefreshHome();
    }
}
