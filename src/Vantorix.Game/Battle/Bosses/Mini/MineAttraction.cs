namespace Vantorix.Game;

/// <summary>Pulls mines towards each other, and merges those that touch.</summary>
public class MineAttraction : Component
{
    /// <summary>Mines attract each other less than the ship attracts them.</summary>
    const float SpeedFactor = 0.25f;

    static MineAttraction? instance;

    public readonly List<HomingMine> Mines = [];

    public static MineAttraction Instance
    {
        get
        {
            if (!instance.Exists())
                instance = new GameObject(nameof(MineAttraction)).Add<MineAttraction>();
            return instance;
        }
    }

    /// <summary>Adds a mine as the youngest, even if it was in the list before it was reused.</summary>
    internal void Add(HomingMine mine)
    {
        Mines.Remove(mine);
        Mines.Add(mine);
    }

    public static void RemoveAllMines()
    {
        if (!instance.Exists())
            return;
        foreach (HomingMine mine in instance.Mines)
        {
            if (mine.Exists() && mine is { HasExploded: false, HasVanished: false })
                mine.Vanish();
        }
    }

    protected override void Update()
    {
        Mines.RemoveAll(static mine => !mine.Exists());
        // The mines move at the end, so that all distances are measured before any of them has moved.
        foreach (HomingMine mine in Mines)
            mine.NextPosition = mine.Transform.Position;
        foreach (HomingMine mine in Mines)
        {
            foreach (HomingMine other in Mines)
            {
                if (mine != other && mine.CanAct && other.CanAct)
                    MergeOrAttract(mine, other);
            }
        }
        foreach (HomingMine mine in Mines)
        {
            if (mine.CanAct)
                mine.Transform.Position = mine.NextPosition;
        }
    }

    /// <summary>
    /// Lets a mine pull another one closer, or absorb it if they touch. It only absorbs younger or smaller mines. As
    /// this is called for both mines of a pair, one of them always absorbs the other.
    /// </summary>
    static void MergeOrAttract(HomingMine mine, HomingMine other)
    {
        Vector2 toMine = mine.Transform.Position - other.Transform.Position;
        float squaredDistance = toMine.LengthSquared();
        // Two mines already touch at 1.4 times the distance at which one of them touches the ship.
        bool areTouching = squaredDistance <= 2 * Square(HomingMine.ContactRange);
        if (areTouching)
        {
            if (mine.BirthTime <= other.BirthTime || other.Level < mine.Level)
                mine.Absorb(other);
        }
        else if (squaredDistance <= Square(HomingMine.AttractRange))
        {
            bool isTethered = squaredDistance <= Square(HomingMine.TetherRange);
            float speed = isTethered ? HomingMine.TetherSpeed : HomingMine.AttractSpeed;
            other.NextPosition += Vector2.Normalize(toMine) * (SpeedFactor * speed * Time.Delta);
        }
    }

    static float Square(float value) => value * value;
}
