namespace Vantorix.Game;

/// <summary>
/// Enemy bullet of the roguelite mode. One kind flies straight down, another follows the ship in its first second, and
/// the third splits into three after a second.
/// </summary>
public sealed class UniverseXEnemyBullet : Component, IEnemyProjectile
{
    public enum BulletKind
    {
        Normal,
        Chase,
        Spread,
    }

    /// <summary>In the order of <see cref="BulletKind"/>.</summary>
    public static readonly string[] Templates =
    [
        "UniverseX/Shots/EnemyNormal",
        "UniverseX/Shots/EnemyChase",
        "UniverseX/Shots/EnemySpread",
    ];

    /// <summary>How long a bullet follows the ship, and when it splits.</summary>
    const float FirstPhaseSeconds = 1;
    const float SplitAngle = 45;
    const float MaxX = 5;

    public BulletKind Kind;

    LastKnownPosition shooter;
    float speed;
    float flightSeconds;

    /// <summary>Null if the enemy has died since.</summary>
    public Enemy? Shooter
    {
        get => shooter.LivingTarget?.GameObject.Get<Enemy>();
        set => shooter = LastKnownPosition.Of(value?.Transform);
    }

    public Enemy? Source => Shooter;
    public Transform OwnTransform => Transform;

    protected override void OnSpawned()
    {
        Shooter = null;
        speed = UniverseXManager.Instance.Run.Waves.BulletSpeed;
        flightSeconds = 0;
    }

    public void Despawn() => Pools.Despawn(GameObject);

    protected override void Update()
    {
        Vector2 position = Transform.Position;
        float maxY = CurrentBattle.HalfCameraHeight + 1;
        if (Math.Abs(position.Y) >= maxY || Math.Abs(position.X) >= MaxX)
        {
            Despawn();
            return;
        }
        if (Kind == BulletKind.Chase && flightSeconds < FirstPhaseSeconds && PlayerShip.HasInstance)
            Transform.Rotation = TargetDetection.GetAngle(position, PlayerShip.Instance.Transform.Position) + 180;
        flightSeconds += Time.Delta;
        if (Kind == BulletKind.Spread && flightSeconds >= FirstPhaseSeconds)
        {
            Split();
            return;
        }
        Transform.Position = position - Transform.Up * (speed * Time.Delta);
    }

    void Split()
    {
        string template = Templates[(int)BulletKind.Normal];
        for (int side = -1; side <= 1; side++)
            Pools.Spawn<UniverseXEnemyBullet>(template, Transform.Position, side * SplitAngle).Shooter = Shooter;
        Despawn();
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag is "Player" or "Shield")
            Despawn();
    }
}
