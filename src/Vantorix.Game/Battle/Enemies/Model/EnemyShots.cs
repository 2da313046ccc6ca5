using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The ordinary shots of wave enemies. Each kind has its own, defined in data/Patterns/Volleys.txt, so that players can
/// tell which enemy fires.
/// </summary>
static class EnemyShots
{
    const float Down = 180;
    const float SoundGap = 0.12f;
    const int MinBurstBullets = 8;

    /// <summary>Loads the sprites of the enemy's bullets before it fires.</summary>
    public static void PreloadBullets(Enemy enemy) => EnemyVolley.Of(enemy.typeEnemy).Look.Preload();

    public static void Fire(Enemy by, float speed)
    {
        EnemyVolley volley = EnemyVolley.Of(by.typeEnemy);
        Send(volley, by, speed);
        if (volley.Times > 1)
            by.StartRoutine(Repeat(volley, by, speed));
    }

    static IEnumerator Repeat(EnemyVolley volley, Enemy by, float speed)
    {
        for (int shot = 1; shot < volley.Times; shot++)
        {
            yield return Wait.Seconds(volley.Gap);
            if (!by.shootingAllowed)
                yield break;
            Send(volley, by, speed);
        }
    }

    static void Send(EnemyVolley volley, Enemy by, float speed)
    {
        Vector2 from = by.Transform.Position;
        float middle =
            volley.Aims && TheShip.Transform is { } ship ? EnemyMoves.FrontAngle(from, ship.Position) + Down : Down;
        for (int way = 0; way < volley.Ways; way++)
        {
            // Position in the volley, from -0.5 on the left to 0.5 on the right.
            float place = volley.Ways == 1 ? 0 : way / (volley.Ways - 1f) - 0.5f;
            float angle = middle + (volley.IsRound ? 360f * (way + 0.5f) / volley.Ways : place * volley.Spread);
            PatternBullet bullet = PatternField.AddBullet(
                volley.Look,
                from + new Vector2(place * volley.Side, 0),
                angle
            );
            PatternField.SteeringOf(bullet).FireEnemy = by;
            ref Bullet b = ref PatternField.BulletOf(bullet);
            b.Acceleration = volley.Push;
            b.MaxSpeed = volley.Push > 0 ? speed * EnemyVolley.Fastest : 0;
            // A ring turns as a whole, while the bullets of other volleys bend towards each other.
            b.Turn = volley.IsRound ? volley.Bend : -2 * place * volley.Bend;
            if (volley.Sway > 0)
                BulletSteering
                    .Wave(place < 0 ? -EnemyVolley.SwayPace : EnemyVolley.SwayPace, volley.Sway)
                    .Give(ref b, ref PatternField.SteeringOf(bullet), angle);
            PatternField.Launch(bullet, speed * volley.Pace, angle, null);
        }
        Sound(volley.Ways, from);
    }

    /// <summary>
    /// Plays a soft sound at a limited rate: players should hear that something was fired, not each bullet.
    /// </summary>
    public static void Sound(int bullets, Vector2 from = default) =>
        SoundManager.Instance.PlaySoundFx(
            bullets < MinBurstBullets ? "enemy-shot" : "enemy-burst",
            0.7f,
            SoundGap,
            side: SoundManager.PanOf(from)
        );
}
