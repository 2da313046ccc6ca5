using System.Collections;

namespace Vantorix.Game;

// Turning into another, stronger enemy if the player does not shoot this one in time.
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
    public float MorphHealthFactor;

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
        if (MorphHealthFactor > 0)
            newEnemy?.SetFullHealth(MaxHealth * MorphHealthFactor);
        if (newEnemy != null && WaveTracker.Has(this))
            WaveTracker.Enter(newEnemy);
        BattlePool.Despawn(Transform);
    }
}
