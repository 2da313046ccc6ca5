namespace Vantorix.Game;

/// <summary>The ordinary bullet of wave enemies: one of the field's, straight down. Each kind of enemy has its own picture of it.</summary>
static class EnemyShots
{
    const float Down = 180, SoundGap = 0.12f;
    const int Volley = 8;

    static readonly string[] Looks = ["orb@orange", "droplet@pink", "orb@red", "droplet@orange", "orb@magenta", "arrow@red", "orb@pink"];

    static BulletLook Of(Enemy enemy) => BulletLooks.Find(Looks[enemy.typeEnemy % Looks.Length])!;

    /// <summary>It will fire.</summary>
    public static void Expect(Enemy enemy) => Of(enemy).Expect();

    public static PatternBullet Fire(Enemy by, Vector2 from, float speed)
    {
        PatternBullet bullet = PatternField.Take(Of(by), from, Down);
        PatternField.SteeringOf(bullet).FireEnemy = by;
        PatternField.Launch(bullet, speed, Down, null);
        Sound(1);
        return bullet;
    }

    /// <summary>Soft, and never many at once: one shall hear that something was fired, not each bullet.</summary>
    public static void Sound(int bullets) =>
        SoundManager.Instance.PlaySoundFx(bullets < Volley ? "enemy-shot" : "enemy-burst", 0.7f, SoundGap);
}
