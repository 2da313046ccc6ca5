/*
 * Plays on a temporary object beside the merged ship. Begin hides that ship and starts the flight
 * of its source skins, Update keeps their lightning attached, and Finish reveals the result and
 * calls the callback. If the merged ship vanishes first, the animation ends without the callback.
 */
namespace Vantorix.Game;

/// <summary>The animation of a merge: two skins fly into each other, and the ship's last skin pops out.</summary>
public sealed class SkinMerge : Component
{
    const float StartDistance = 1.7f;
    const float Seconds = 0.5f;
    const float Pop = 0.25f;
    const float PopScale = 1.25f;

    static readonly Color LinkColor = Color.Hex("#9FD8FF");

    readonly List<(Transform Source, LineRenderer Link)> parts = [];
    MGShipSkin merged = null!;
    Action done = null!;

    public static void Play(MGShipSkin merged, Action done)
    {
        SkinMerge merge = new GameObject("Merge", parent: merged.Transform.Parent).Add<SkinMerge>();
        merge.merged = merged;
        merge.done = done;
        // Begin reads merged, so the fields must be set first.
        merge.Begin();
    }

    void Begin()
    {
        merged.Transform.LocalScale = Vector2.Zero;
        int side = -1;
        // shipIndex counts from 0 and ship numbers from 1, so index 6 is ship 7.
        foreach (int source in Skins.MergedFrom(merged.shipIndex + 1))
        {
            Transform ship = MGShipSkin.ForMenu(merged.shipIndex + 1, source, Transform).Transform;
            LineRenderer link = new GameObject("Link", parent: Transform).Add<LineRenderer>();
            link.Texture = Sprite.Load("effects/lightning");
            link.Additive = true;
            link.StartWidth = 0.5f;
            link.EndWidth = 0.3f;
            link.StartColor = link.EndColor = LinkColor;
            parts.Add((ship, link));
            ship.LocalPosition = new Vector2(side * StartDistance, 0);
            ship.TweenLocalX(0, Seconds).Ease(Ease.InQuad);
            // The sources start on alternate sides, at -1.7 and then at 1.7.
            side = -side;
        }
        // The same duration as the flight, so the ships have just met when Finish runs.
        Tween.Delay(Seconds, Finish, GameObject);
    }

    protected override void Update()
    {
        // The player selected another skin during the animation.
        if (!merged.IsAlive())
            GameObject.Destroy();
        foreach ((Transform source, LineRenderer link) in parts)
            link.SetPoints(source.LocalPosition, Vector2.Zero);
    }

    void Finish()
    {
        if (!merged.IsAlive())
            return;
        merged.Transform.LocalScale = new Vector2(PopScale);
        merged.Transform.TweenScale(1, Pop).Ease(Ease.OutQuad);
        // Removes the source ships and links, which are children of this object. The merged ship
        // is not one and stays.
        GameObject.Destroy();
        done();
    }
}
