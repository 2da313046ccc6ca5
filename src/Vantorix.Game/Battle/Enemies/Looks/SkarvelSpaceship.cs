/*
 * Shows an explosion by one of three routes: a shared one-shot, a pooled object or a newly created
 * one. Explosion picks the route, and for a boss it schedules CreateEff by name, one and two
 * seconds later.
 */
namespace Vantorix.Game;

/// <summary>The explosion of a large enemy. For a boss it is repeated over two seconds.</summary>
public partial class SkarvelSpaceship : SkarvelComponent
{
    public string _ExplosionTemplate = "Explosion";
    public bool forcePool;
    public bool boss;

    bool IsShared => _ExplosionTemplate == "Explosion";

    public void Explosion()
    {
        // Leaves before the boss check too, so an empty name also means no repeats.
        if (_ExplosionTemplate == "")
            return;
        if (IsShared)
            GameManager.PlayOneShotExplosion(_ExplosionTemplate, Transform.Position, false, 1);
        else if (forcePool || _ExplosionTemplate == "EffDie")
            PoolUtils.Spawn(_ExplosionTemplate, Transform.Position, Transform.Rotation);
        else
            CreateEff();
        if (!boss)
            return;
        Invoke(nameof(CreateEff), 1);
        Invoke(nameof(CreateEff), 2);
    }

    /// <summary>
    /// Has no pooled route, so the repeats for a boss create new objects unless the explosion is
    /// shared. The position is read when each repeat runs.
    /// </summary>
    public void CreateEff()
    {
        if (IsShared)
            GameManager.PlayOneShotExplosion(_ExplosionTemplate, Transform.Position, false, 1);
        else
            Templates.Create(_ExplosionTemplate, Transform.Position, Transform.Rotation);
    }
}
