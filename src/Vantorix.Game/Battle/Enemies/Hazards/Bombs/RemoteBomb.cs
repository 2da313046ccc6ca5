namespace Vantorix.Game;

/// <summary>A bomb that only explodes when its detonator sets it off.</summary>
public class RemoteBomb : Component
{
    public string ExplosionTemplate = "";

    public void Explode()
    {
        if (ExplosionTemplate != "")
            Pools.Spawn(ExplosionTemplate, Transform.Position);
        PatternPool.Release(GameObject);
    }
}
