/*
 * Changes the boss rush state directly, so that turns, coins, levels, shop offers and season
 * rewards can be tried out at once. The changes go through BossRushState, the shop and the season
 * announcement, and the lobby popup is refreshed after changes to turns, coins or rewards if it
 * exists.
 */
namespace Vantorix.Game;

/// <summary>Controls for testing the boss rush without waiting a week.</summary>
static class BossRushTools
{
    internal static DevRow[] CreateRows() =>
        [
            DevRow.CreateButtons(("Free turn", AddFreeTurn), ("5000 coins", AddCoins)),
            DevRow.CreateSlider(
                "Level",
                1,
                BossRushRules.LevelCount,
                static () => BossRushState.GetUnlockedLevel(),
                static level => SetLevel((int)level)
            ),
            DevRow.CreateButtons(("Win level", WinLevel), ("New offers", BossRushShop.PickOffers)),
            DevRow.CreateButtons(
                ("Win place 1", static () => GrantReward(1)),
                ("Win place 2", static () => GrantReward(2)),
                ("Win place 3", static () => GrantReward(3))
            ),
            DevRow.CreateButtons(("Reset boss rush", Reset)),
        ];

    static void AddFreeTurn()
    {
        BossRushState.AddFreeTurns(1);
        RefreshLobby();
    }

    static void AddCoins()
    {
        BossRushState.AddCoins(5000);
        RefreshLobby();
    }

    static void RefreshLobby()
    {
        if (BossRushLobbyPopup.HasInstance)
            BossRushLobbyPopup.Instance.Refresh();
    }

    /// <summary>
    /// Files a report of a fully defeated boss for the currently unlocked level. The level itself
    /// is not changed here.
    /// </summary>
    static void WinLevel()
    {
        const int DefeatedPercent = 100;
        BossRushReports.Add(
            ServerAnnouncements.BossRushSeason.Number,
            ServerAnnouncements.BossRushSeason.UnlockedLevel,
            DefeatedPercent
        );
    }

    /// <summary>Grants the season's reward for that place in the player's league.</summary>
    internal static void GrantReward(int place)
    {
        RewardList rewards = new();
        // A league below 1 counts as 1, so a player without a league gets the awards of the first.
        foreach (Prize prize in BossRushCatalog.GetAward(Math.Max(1, ServerAnnouncements.BossRushSeason.League), place))
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.Cheat);
        RewardPopup.Instance.Show(rewards);
        RefreshLobby();
    }

    /// <summary>Sets the level until the server sends the real one.</summary>
    static void SetLevel(int level)
    {
        // The level is kept in two places, the protected save and the season announcement. Both
        // are set, because WinLevel reads the announcement.
        ProtectedData.Set(SaveKeys.BossRushLevel, level);
        ServerAnnouncements.BossRushSeason.UnlockedLevel = level;
    }

    /// <summary>
    /// Hides the lobby before its state changes, then clears turns, ship, drones, level and coins,
    /// and finally picks new offers.
    /// </summary>
    internal static void Reset()
    {
        if (BossRushLobbyPopup.HasInstance)
            BossRushLobbyPopup.Instance.Hide();
        BossRushState.ResetTurnsAndRenewals();
        BossRushState.ShipNumber = 0;
        // Drone slots are counted from 1, so the last one is included. Drone 0 empties a slot.
        for (int slot = 1; slot <= BossRushState.DroneSlots; slot++)
            BossRushState.SetDrone(slot, 0);
        SetLevel(1);
        // Coins are changed by adding, so the balance is taken away from itself: with 5000 coins
        // this adds -5000 and leaves 0.
        BossRushState.AddCoins(-BossRushState.GetCoins());
        BossRushShop.PickOffers();
    }
}
