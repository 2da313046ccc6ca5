namespace Vantorix.Game;

/// <summary>The explosion of a large enemy. For a boss it is repeated over two seconds.</summary>
public partial class EnemyExplosion : PatternComponent
{
    public string ExplosionTemplate = "Explosion";
    public bool ShouldPool;
    public bool IsBoss;

    bool IsShared => ExplosionTemplate == "Explosion";

    public void Explode()
    {
        if (ExplosionTemplate == "")
            return;
        if (IsShared)
            BattleManager.PlayExplosion(ExplosionTemplate, Transform.Position, false, 1);
        else if (ShouldPool || ExplosionTemplate == "EffDie")
            BattlePool.Spawn(ExplosionTemplate, Transform.Position, Transform.Rotation);
        else
            ShowExplosion();
        if (!IsBoss)
            return;
        CallLater(nameof(ShowExplosion), 1);
        CallLater(nameof(ShowExplosion), 2);
    }

    public void ShowExplosion()
    {
        if (IsShared)
            BattleManager.PlayExplosion(ExplosionTemplate, Transform.Position, false, 1);
        else
            Templates.Create(ExplosionTemplate, Transform.Position, Transform.Rotation);
    }
}
