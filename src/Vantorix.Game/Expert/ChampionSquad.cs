using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The expert item "Champion Squad". When a player who has a pilot squad switches the ship, it starts super mode by
/// chance.
/// </summary>
static class ChampionSquad
{
    const float DelaySeconds = 2;

    /// <summary>The super mode is shorter by this time.</summary>
    const float SkippedSuperSeconds = 5;

    public static void OnShipSwitched(PlayerShip ship)
    {
        bool hasSquad = BattleScreen.Instance is { ActivePilotSquad: > 0 };
        if (hasSquad && Inventory.IsEquippedInBattle(ExpertItemId.ChampionSquad))
            ship.StartRoutine(StartSuperModeByChance(ship));
    }

    static IEnumerator StartSuperModeByChance(PlayerShip ship)
    {
        yield return Wait.Seconds(DelaySeconds);
        float chancePercent = Inventory.GetEquippedChancePercent(ExpertItemId.ChampionSquad);
        if (GameRandom.Range(0f, 100) >= chancePercent)
            yield break;
        ship.Controller.SuperMode.Start(SkippedSuperSeconds);
        BattleManager.Instance.ExpertItems.ShowIcon(
            ship.Transform.Position,
            ExpertItemId.ChampionSquad,
            scale: 0.8f,
            icon: null
        );
    }
}
