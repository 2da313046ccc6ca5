using System.Collections;

namespace Vantorix.Game;

/// <summary>The skill that supports its own pilot: a power-up falls in front of the ship.</summary>
sealed record PowerUpDrop() : MatchAttack("pickups/power-up")
{
    const float DropSeconds = 2;

    public override bool CanOverlap => true;

    public static void Drop(params Vector2[] places)
    {
        foreach (Vector2 place in places)
            Pools.Spawn<Pickup>("Pickup", place).SetType(Pickup.PowerUp);
        BattleManager.Instance.ExpertItems.ShowIcon(new(0, 2), ExpertItemId.Scavenger, 0.6f, null);
    }

    public override IEnumerator Run(bool isEvolved, bool isUnprotected)
    {
        Drop(new Vector2(0, 2));
        yield return Wait.Seconds(DropSeconds);
    }
}
