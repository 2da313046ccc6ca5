namespace Vantorix.Game;

public enum WhackItemType
{
    Gold = 0,
    Enemy = 1,
    Mine = 2,
    Trap = 3,
    Shield = 4,
    Super = 5,
    Evolve = 6,
}

/// <summary>
/// Something that a hole can contain, and how often it does. Two of them can have the same type, such as a small and a
/// large piece of gold.
/// </summary>
public sealed class HoleContent
{
    public WhackItemType Type;
    public Sprite? Sprite;

    /// <summary>Points for collecting it. A negative score also ends the combo.</summary>
    public int Score;

    /// <summary>How often it appears, in proportion to the others.</summary>
    public float Chance = 1;
}

/// <summary>The item in an open hole. The ship collects it like any pickup.</summary>
public class WhackItem : Pickup
{
    /// <summary>Pickup type of the first item. All types of ordinary pickups are lower.</summary>
    public const int FirstPickupType = 1000;

    public WhackHole Hole = null!;
    public bool IsTaken;

    /// <summary>What the item is at present. Each time the hole opens, it is something else.</summary>
    public HoleContent Content = new();

    protected override void Wake()
    {
        base.Wake();
        Speed = 0;
        ShouldPool = false;
        HasCollectEffect = false;
    }

    public void ShowItem(HoleContent content)
    {
        IsTaken = false;
        Content = content;
        Picture.Sprite = content.Sprite;
        Type = FirstPickupType + (int)content.Type;
        Transform.LocalPosition = Vector2.Zero;
    }

    public override void Collect()
    {
        if (IsTaken || WhackGame.Instance is not { IsGameStarted: true } game)
            return;
        IsTaken = true;
        Vector2 position = Transform.Position;
        if (Content.Type == WhackItemType.Mine)
            game.SpawnMine(position);
        else if (Content.Type == WhackItemType.Enemy)
            game.StartSpawningEnemy(position);
        game.AddScore(Content.Score, position);
        Hole.Close();
    }
}
