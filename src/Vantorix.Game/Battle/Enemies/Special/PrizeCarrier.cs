namespace Vantorix.Game;

/// <summary>Makes an enemy last about as long against every ship, and removes it if it is not shot in time.</summary>
public sealed class PrizeCarrier : Component
{
    const float StaySeconds = 10;

    protected override void OnEnable()
    {
        Enemy enemy = Get<Enemy>()!;
        enemy.SetFullHealth(Math.Max(1, TheShip.Number) * 100 + 150);
        // Lets any ship that stays below the enemy destroy it before it leaves.
        enemy.Endurance = new BossEndurance(seconds: 2, copies: 1);
        CallLater(nameof(Leave), StaySeconds);
    }

    protected override void OnDisable() => CancelCalls();

    public void Leave()
    {
        BattleEffects.Spawn("Teleport", Transform.Position);
        BattlePool.Despawn(Transform);
    }
}
