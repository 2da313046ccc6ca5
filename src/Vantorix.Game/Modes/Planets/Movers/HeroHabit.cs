namespace Vantorix.Game;

/// <summary>Something that the director of a planet's wave teaches an enemy. It is forgotten before the enemy flies again.</summary>
public abstract class HeroHabit : Component
{
    protected const float Side = 3.4f, Top = 6;
    const float AcrossField = 14.7f;

    protected static Vector2 AnyPlace(float lowest = -Top) => new(Rng.Range(-Side, Side), Rng.Range(lowest, Top));

    /// <summary>From corner to corner it takes that many seconds.</summary>
    protected Tween RoamTo(Vector2 place, float secondsAcross) =>
        Track(Transform.TweenPosition(place, Vector2.Distance(Transform.Position, place) / AcrossField * secondsAcross).Ease(Ease.InOutSine));

    /// <summary>Ice and slows hold it as on its way in.</summary>
    protected Tween Track(Tween move) => Get<EnemyFly>()?.Track(move) ?? move;

    public static void ForgetAll(GameObject enemy)
    {
        foreach (HeroHabit habit in enemy.GetAllInChildren<HeroHabit>(inactive: true))
        {
            if (habit.GameObject == enemy)
                habit.Remove();
            else
                habit.GameObject.Destroy();
        }
    }
}

/// <summary>A thing that was put on an enemy.</summary>
public sealed class HeroOutfit : HeroHabit
{
    public static GameObject Put(Enemy on, string thing) => Templates.Create("Planets/" + thing, parent: on.Transform);
}
