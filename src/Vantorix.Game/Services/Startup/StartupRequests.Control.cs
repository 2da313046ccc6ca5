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
    internal void RequestFeatureSwitches()
    {
        ServerLink.RequestTextUntilAnswered(
            ServerEndpoints.Settings + "Control",
            this,
            static answer =>
            {
                if (Parse<FeatureSwitches>(answer) is { } control)
                    ApplyFeatureSwitches(control);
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
    /// Applies the switches that are not simply read from <see cref="GameState.FeatureSwitches"/>. Some others only
    /// concern the server.
    /// </summary>
    internal static void ApplyFeatureSwitches(FeatureSwitches control)
    {
        GameState.FeatureSwitches = control;
        GameState.HasClans = control.Clans != 0;
        GameState.IsWorldBossOpen = control.BossMode != 0;
        if (control.OperatorMessages != 0)
            GameRequests.OperatorNotice.RequestNotice();
        RefreshHome();
    }
}
