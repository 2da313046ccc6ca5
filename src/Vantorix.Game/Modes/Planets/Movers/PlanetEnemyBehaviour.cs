namespace Vantorix.Game;

/// <summary>
/// A behaviour that an enemy gains during a planet wave. It is removed before the pooled enemy is used again.
/// </summary>
public abstract class PlanetEnemyBehaviour : Component
{
    protected const float MaxX = 3.4f;
    protected const float MaxY = 6;
    const float FieldDiagonal = 14.7f;

    protected static Vector2 PickPosition(float lowest = -MaxY) =>
        new(GameRandom.Range(-MaxX, MaxX), GameRandom.Range(lowest, MaxY));

    /// <summary>
    /// Moves the enemy at a speed that would cross the field diagonally in <paramref name="secondsAcross"/> seconds.
    /// </summary>
    protected Tween RoamTo(Vector2 place, float secondsAcross)
    {
        float seconds = Vector2.Distance(Transform.Position, place) / FieldDiagonal * secondsAcross;
        return Track(Transform.TweenPosition(place, seconds).Ease(Ease.InOutSine));
    }

    /// <summary>
    /// Registers the move with <see cref="EnemyFlight"/>, so that freezes and slow effects apply to it.
    /// </summary>
    protected Tween Track(Tween move) => Get<EnemyFlight>()?.TrackMove(move) ?? move;

    /// <summary>Removes all such behaviours from an enemy, and the objects that were attached to it.</summary>
    public static void RemoveAll(GameObject enemy)
    {
        foreach (PlanetEnemyBehaviour behaviour in enemy.GetAllInChildren<PlanetEnemyBehaviour>(inactive: true))
        {
            if (behaviour.GameObject == enemy)
                behaviour.Remove();
            else
                behaviour.GameObject.Destroy();
        }
    }
}

/// <summary>
/// Marks an object that was attached to an enemy, so that it is removed together with the enemy's behaviours.
/// </summary>
public sealed class PlanetEnemyAddOn : PlanetEnemyBehaviour
{
    public static GameObject Attach(Enemy enemy, string template) =>
        Templates.Create("Planets/" + template, parent: enemy.Transform);
}
