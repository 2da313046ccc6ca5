namespace Vantorix.Game;

/// <summary>The animation of a merge: two skins fly into each other, and the ship's last skin pops out.</summary>
public sealed class SkinMergeAnimation : Component
{
    const float StartDistance = 1.7f;
    const float FlightSeconds = 0.5f;
    const float PopSeconds = 0.25f;
    const float PopScale = 1.25f;

    static readonly Color LinkColor = Color.FromHex("#9FD8FF");

    /// <summary>
    /// The ship in each of the two skins, with a bolt of lightning that connects it with the middle.
    /// </summary>
    readonly List<(Transform Ship, LineRenderer Link)> sourceShips = [];

    /// <summary>The ship in the merged skin, which is invisible until the two others have met.</summary>
    ShipSkin mergedShip = null!;
    Action onDone = null!;

    public static void Play(ShipSkin merged, Action onDone)
    {
        SkinMergeAnimation merge = new GameObject("Merge", parent: merged.Transform.Parent).Add<SkinMergeAnimation>();
        merge.mergedShip = merged;
        merge.onDone = onDone;
        merge.Begin();
    }

    void Begin()
    {
        mergedShip.Transform.LocalScale = Vector2.Zero;
        int shipNumber = mergedShip.Ship;
        int[] skins = Skins.GetMergeSources(shipNumber);
        SendShip(shipNumber, skins[0], side: -1);
        SendShip(shipNumber, skins[1], side: 1);
        Tween.Delay(FlightSeconds, Finish, GameObject);
    }

    /// <summary>Lets a ship fly from one side to the middle.</summary>
    void SendShip(int shipNumber, int skin, int side)
    {
        Transform ship = ShipSkin.CreateForMenu(shipNumber, skin, Transform).Transform;
        LineRenderer link = new GameObject("Link", parent: Transform).Add<LineRenderer>();
        link.Texture = Sprite.Load("effects/lightning");
        link.Additive = true;
        link.StartWidth = 0.5f;
        link.EndWidth = 0.3f;
        link.StartColor = LinkColor;
        link.EndColor = LinkColor;
        sourceShips.Add((ship, link));
        ship.LocalPosition = new Vector2(side * StartDistance, 0);
        ship.TweenLocalX(0, FlightSeconds).Ease(Ease.InQuad);
    }

    protected override void Update()
    {
        // The merged ship disappears if the player selects another skin during the animation.
        if (!mergedShip.Exists())
            GameObject.Destroy();
        foreach ((Transform ship, LineRenderer link) in sourceShips)
            link.SetPoints(ship.LocalPosition, Vector2.Zero);
    }

    void Finish()
    {
        if (!mergedShip.Exists())
            return;
        mergedShip.Transform.LocalScale = new Vector2(PopScale);
        mergedShip.Transform.TweenScale(1, PopSeconds).Ease(Ease.OutQuad);
        GameObject.Destroy();
        onDone();
    }
}
