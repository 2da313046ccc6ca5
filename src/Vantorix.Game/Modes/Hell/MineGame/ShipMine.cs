namespace Vantorix.Game;

/// <summary>
/// A mine that the ship drops instead of firing. It flies up and off the screen, unless it explodes on the way.
/// </summary>
public class ShipMine : Component
{
    /// <summary>The tag by which the targets recognise a mine.</summary>
    internal const string MineTag = "ShipMine";

    const float EndY = 8;
    const float FlightSeconds = 1;

    public static void Register() =>
        Templates.Register(
            "ShipMine",
            static mine =>
            {
                mine.Tag = MineTag;
                mine.Layer = CollisionLayers.PlayerBullet;
                mine.Add<ShipMine>();
                mine.Add<CircleCollider>().Radius = 0.28f;
                SpriteRenderer picture = mine.Add<SpriteRenderer>();
                picture.Sprite = Sprite.Load("hazards/mine");
                picture.SortingLayer = "PlayerBullets";
                mine.Add<Rotator>().Speed = 180;
            }
        );

    protected override void OnEnable() =>
        Transform.TweenY(EndY, FlightSeconds).Ease(Ease.Linear).OnComplete(() => Pools.Despawn(GameObject));

    protected override void OnDisable() => Tweens.StopAll(Transform);

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag == ContactTags.Floor)
            Explode(GameObject, "Explosion");
    }

    internal static void Explode(GameObject mine, string explosion)
    {
        Explosions.Play(explosion, mine.Transform.Position);
        Pools.Despawn(mine);
    }
}
