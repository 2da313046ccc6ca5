namespace Vantorix.Game;

/// <summary>Short effects of enemies and their bullets.</summary>
static class BattleEffects
{
    /// <summary>Plays an effect that ends by itself.</summary>
    public static void OneShot(string name, Vector2 at, float scale = 1)
    {
        if (Templates.Exists(name))
            Pools.Spawn(name, at).Transform.LocalScale = new Vector2(scale);
    }
}
