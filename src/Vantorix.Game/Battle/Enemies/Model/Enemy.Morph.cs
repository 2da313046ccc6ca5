using System.Collections;

namespace Vantorix.Game;

// Turning into another enemy.
public partial class Enemy
{
    /// <summary>
    /// Template of the enemy that this one turns into after <see cref="SecondsBeforeMorph"/> seconds.
    /// </summary>
    public string MorphTemplate = "";
    public float SecondsBeforeMorph = 10;
    public ParticleSystem? MorphEffect;

    /// <summary>
    /// Health of the new enemy, as a multiple of this one's full health; 0 keeps the template's value.
    /// </summary>
    public float MorphHpFactor;
    public bool ShouldMorphIntoLarva;

    /// <summary>Whether the new enemy takes this one's place among those that have hatched from an egg.</summary>
    public bool ShouldPassOnEggSpawn;

    IEnumerator MorphLater()
    {
        yield return Wait.Seconds(SecondsBeforeMorph);
        Morph();
    }

    public void Morph()
    {
        if (MorphTemplate == "")
            return;
        Transform? parent = Transform.Parent;
        GameObject newObject = Pools.Spawn(MorphTemplate, Transform.Position, Transform.Rotation);
        newObject.Transform.SetParent(parent);
        Enemy? newEnemy = newObject.GetInChildren<Enemy>(inactive: true);
        newEnemy?.MorphEffect?.Play();
        if (MorphHpFactor > 0)
            newEnemy?.SetFullHp(MaxHp * MorphHpFactor);
        if (newEnemy != null && WaveTracker.Has(this))
            WaveTracker.Enter(newEnemy);
        if (ShouldMorphIntoLarva && newObject.GetInChildren<BossController>(inactive: true) is { } larva)
        {
            newObject.Transform.Position =
                PatternHelpers.DirectionOf(GameRandom.Range(0f, 360f)) * GameRandom.Range(0f, 2f);
            larva.Transform.Position = Transform.Position;
            larva.BecomeLarva();
        }
        if (ShouldPassOnEggSpawn && Get<HatchedUnit>() is { } eggSpawn)
            HatchedUnits.Replace(eggSpawn, newObject.GetOrAdd<HatchedUnit>());
        BattlePool.Despawn(Transform);
    }
}
