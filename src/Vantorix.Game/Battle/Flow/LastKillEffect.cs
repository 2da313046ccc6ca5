namespace Vantorix.Game;

/// <summary>
/// The effect after the last kill of a battle: time slows down, the last enemy explodes larger, and the remaining
/// bullets turn into sparks that fly to the ship.
/// </summary>
public sealed class LastKillEffect : Component
{
    const string Owner = "the last kill";
    const float SlowMotionTimeScale = 0.3f;
    const float Seconds = 0.8f;
    const float BlastSeconds = 3;
    const int MaxSparks = 120;

    static readonly PatternBullet[] BulletBuffer = new PatternBullet[2048];

    float time;

    /// <summary>Position of the most recent enemy death.</summary>
    public static Vector2 Place { get; set; }

    /// <summary>Starts the effect. A boss has its own death scene, so only its bullets are cleared.</summary>
    public static void Play(bool isBoss)
    {
        TurnBulletsIntoSparks();
        if (isBoss)
            return;
        new GameObject("Last kill").Add<LastKillEffect>();
        GameObject blast = new("Last blast") { Transform = { Position = Place } };
        ImpactTemplates.Particles(blast, "explosion-boss", playNow: true, "Effects");
        blast.Destroy(BlastSeconds);
        ScatterGold();
        SoundManager.Instance.PlaySoundFx("explosion-large");
        CameraFollow.Instance?.ShakeContainer(0.6f, 0.25f, 16, 90, false, true);
        TimeScale.Request(Owner, SlowMotionTimeScale);
    }

    static void TurnBulletsIntoSparks()
    {
        int left = PatternField.FindInCircle(Vector2.Zero, 8, BulletBuffer);
        for (int i = 0; i < left; i++)
        {
            if (i < MaxSparks)
                SendSpark(BulletBuffer[i].Position, i);
            BulletBuffer[i].End();
        }
    }

    static void SendSpark(Vector2 from, int number)
    {
        SpriteRenderer light = CreateSprite(from, "effects/glow", 0.4f);
        light.Additive = true;
        light.Color = Color.Hex("#FFD27A");
        FlyToShip(light.GameObject, from, 0.55f + number % 12 * 0.04f);
    }

    /// <summary>Lets gold coins burst out of the last enemy, hang for a moment, and fly to the ship.</summary>
    static void ScatterGold()
    {
        const int Coins = 26;
        const float Reach = 2.6f;
        const float Out = 0.5f;
        for (int i = 0; i < Coins; i++)
        {
            Vector2 to = Place + Angles.Direction(i * 360f / Coins + Rng.Range(-8f, 8f)) * Reach * Rng.Range(0.35f, 1f);
            GameObject coin = CreateSprite(Place, "icons/gold", 0.34f).GameObject;
            float flight = 0.5f + i * 0.045f;
            float pitch = MathF.Pow(2, (float)i / Coins);
            coin.Transform.TweenPosition(to, Out)
                .Ease(Ease.OutCubic)
                .OnComplete(() => FlyToShip(coin, to, flight, () => Chime(pitch)));
        }
    }

    /// <summary>Plays the coin sound, each time a little higher than the last.</summary>
    static void Chime(float pitch) => SoundManager.Instance.PlaySoundFx(GAMESTATE.SOUND_COIN, 0.4f, 0.08f, pitch);

    static void FlyToShip(GameObject thing, Vector2 from, float seconds, Action? arrives = null) =>
        Tween
            .Value(0, 1, seconds, way => thing.Transform.Position = Vector2.Lerp(from, Ship(from), way), thing)
            .Ease(Ease.InCubic)
            .OnComplete(() =>
            {
                arrives?.Invoke();
                thing.Destroy();
            });

    static SpriteRenderer CreateSprite(Vector2 at, string sprite, float size)
    {
        SpriteRenderer picture = new GameObject("Spark")
        {
            Transform = { Position = at, LocalScale = new Vector2(size) },
        }.Add<SpriteRenderer>();
        picture.Sprite = Sprite.Load(sprite);
        picture.SortingLayer = "Pickups";
        return picture;
    }

    static Vector2 Ship(Vector2 otherwise) => Player.instanceExists ? Player.Instance.Transform.Position : otherwise;

    protected override void Update()
    {
        if (TimeScale.Current > 0)
            time += Time.UnscaledDelta;
        if (time >= Seconds)
            GameObject.Destroy();
    }

    protected override void OnDestroy() => TimeScale.Release(Owner);
}
