using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Spawns objects all over the field while it is enabled: mostly at random positions, sometimes at the ship's.
/// </summary>
public class ObjectScatterer : Component
{
    const float AtShipChance = 0.2f;
    const float Edge = 0.7f;

    public string template = "";
    public float gap = 0.5f;
    public int[] batchSize = [1, 1];

    /// <summary>Upper limit of the spawn height, as a fraction of half the field's height.</summary>
    public float highest = 0.45f;

    protected override void OnEnable() => StartRoutine(Run());

    IEnumerator Run()
    {
        while (true)
        {
            for (int i = batchSize.GetRandomBetween(); i > 0; i--)
            {
                bool isAtShip = Rng.Value < AtShipChance;
                Vector2 position = isAtShip && TheShip.Transform is { } ship ? ship.Position : RandomPosition();
                Pools.Spawn(template, position);
            }
            yield return Wait.Seconds(gap);
        }
    }

    Vector2 RandomPosition()
    {
        float width = GameManager.screenHalfWidth - Edge;
        float height = GameManager.screenHalfHeight;
        return new Vector2(Rng.Range(-width, width), Rng.Range(Edge - height, highest * height));
    }
}
