using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Spawns objects all over the field while it is enabled: mostly at random positions, sometimes at the ship's.
/// </summary>
public class ObjectScatterer : Component
{
    const float AtShipChance = 0.2f;
    const float EdgeDistance = 0.7f;

    public string Template = "";
    public float BatchInterval = 0.5f;
    public int[] BatchSizeRange = [1, 1];

    /// <summary>Upper limit of the spawn height, as a fraction of half the field's height.</summary>
    public float MaxHeightFraction = 0.45f;

    protected override void OnEnable() => StartRoutine(ScatterBatches());

    IEnumerator ScatterBatches()
    {
        while (true)
        {
            for (int i = BatchSizeRange.GetRandomIntWithin(); i > 0; i--)
            {
                bool isAtShip = GameRandom.Fraction < AtShipChance;
                Vector2 position = isAtShip && TheShip.Transform is { } ship ? ship.Position : PickRandomPosition();
                Pools.Spawn(Template, position);
            }
            yield return Wait.Seconds(BatchInterval);
        }
    }

    Vector2 PickRandomPosition()
    {
        float maxX = Battlefield.HalfWidth - EdgeDistance;
        float minY = EdgeDistance - Battlefield.HalfHeight;
        float maxY = MaxHeightFraction * Battlefield.HalfHeight;
        return new Vector2(GameRandom.Range(-maxX, maxX), GameRandom.Range(minY, maxY));
    }
}
