namespace Vantorix.Game;

/// <summary>A hole on the field. While it is open, it shows an item that can be collected.</summary>
public class WhackHole : Component
{
    const float HiddenScale = 0.001f;

    public WhackItem Item = null!;
    public Transform OpenEffect = null!;
    public Transform ClosedEffect = null!;
    public float FullSize = 0.35f;
    public float ScaleSeconds = 0.3f;
    public bool IsOpen;
    public float SecondsToClose = -1;

    static WhackGame? Game => WhackGame.Instance;

    public void GlideTo(Vector2 position, float seconds)
    {
        Tweens.StopAll(GameObject);
        Transform.TweenPosition(position, seconds).Ease(Ease.InOutCubic);
        Close();
    }

    public void Open()
    {
        IsOpen = true;
        Item.ShowRandomItem();
        Item.GameObject.SetActive(true);
        ScalePart(Item.Transform, 1, 1.5f * ScaleSeconds, Ease.OutElastic);
        ScalePart(OpenEffect, FullSize, 1.5f * ScaleSeconds, Ease.OutElastic);
        ScalePart(ClosedEffect, HiddenScale, ScaleSeconds, Ease.InOutQuad);
        SecondsToClose = (Game?.OpenSecondsRange.GetRandomFloatWithin() ?? 2) * (Game?.DurationFactor ?? 1);
    }

    public void Close()
    {
        IsOpen = false;
        SecondsToClose = -1;
        ScalePart(Item.Transform, HiddenScale, ScaleSeconds, Ease.InOutQuad)
            .OnComplete(() => Item.GameObject.SetActive(false));
        ScalePart(OpenEffect, HiddenScale, ScaleSeconds, Ease.InOutQuad).OnComplete(() => Game?.OpenHoles.Remove(this));
        ScalePart(ClosedEffect, FullSize, ScaleSeconds, Ease.InOutQuad);
    }

    static Tween ScalePart(Transform part, float size, float seconds, Ease ease)
    {
        Tweens.StopAll(part.GameObject);
        return part.TweenScale(size, seconds).Ease(ease);
    }

    public void OnItemTaken() => Close();

    protected override void Update()
    {
        if (SecondsToClose <= 0)
            return;
        SecondsToClose -= Time.Delta;
        if (SecondsToClose > 0)
            return;
        if (!Item.IsTaken && Item.ItemKind.Score > 0)
            Game?.EndCombo(Transform.Position);
        Close();
    }

    protected override void OnDisable() => SecondsToClose = -1;
}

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

/// <summary>A kind of item that holes can contain.</summary>
public sealed class WhackItemKind
{
    public WhackItemType Type;
    public Sprite? Sprite;

    /// <summary>Points for collecting it. A negative score also ends the combo.</summary>
    public int Score;
    public float Chance = 1;
}

/// <summary>The item in an open hole. The ship collects it like any pickup.</summary>
public class WhackItem : Pickup
{
    /// <summary>Pickup type of the first item. All types of ordinary pickups are lower.</summary>
    public const int FirstPickupType = 1000;

    public bool IsTaken;
    public WhackHole Hole = null!;
    public WhackItemKind ItemKind = new();

    protected override void Wake()
    {
        base.Wake();
        Speed = 0;
        ShouldPool = false;
        HasCollectEffect = false;
    }

    public void ShowRandomItem()
    {
        if (WhackGame.Instance is { ItemKinds.Count: > 0 } game)
            ShowItem(game.ItemKinds[RandomChoice.PickWeightedIndex(game.ItemChances)]);
    }

    public void ShowItem(WhackItemKind kind)
    {
        IsTaken = false;
        ItemKind = kind;
        Picture.Sprite = kind.Sprite;
        Type = FirstPickupType + (int)kind.Type;
        Transform.LocalPosition = Vector2.Zero;
    }

    public override void Collect()
    {
        if (IsTaken || WhackGame.Instance is not { IsGameStarted: true } game)
            return;
        IsTaken = true;
        Vector2 position = Transform.Position;
        if (ItemKind.Type == WhackItemType.Mine)
            game.SpawnMine(position);
        else if (ItemKind.Type == WhackItemType.Enemy)
            game.StartSpawningEnemy(position);
        game.AddScore(ItemKind.Score, position);
        Hole.OnItemTaken();
    }
}
