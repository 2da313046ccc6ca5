using System.Collections;

namespace Vantorix.Game;

/// <summary>The bomb that the expert item Bomberman throws in some waves. The player pays no booster for it.</summary>
static class BombermanBomb
{
    const float SecondsBeforeBomb = 5;

    /// <summary>
    /// Throws the bomb a moment after the start of a wave, if the item is equipped, its pilots are flying, and chance
    /// decides so.
    /// </summary>
    public static IEnumerator ThrowLater()
    {
        yield return Wait.Seconds(SecondsBeforeBomb);
        if (
            !Inventory.IsEquippedInBattle(ExpertItemId.Bomberman)
            || BattleScreen.Instance is not { ActivePilotSquad: not 0 }
            || GameRandom.Range(0f, 100) >= Inventory.GetEquippedChancePercent(ExpertItemId.Bomberman)
            || PlayerShip.Instance is not { IsDead: false } ship
        )
            yield break;
        BombAndShield.Instance.DetonateBomb(isFree: true);
        BattleManager.Instance.ExpertItems.ShowIcon(ship.Transform.Position, ExpertItemId.Bomberman, scale: 0.8f);
    }
}
