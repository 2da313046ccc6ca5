/*
 * ApplyLevel turns the level into one to three timed fans, and each activation runs them. The
 * angles are fixed then, but the ship's position is read as a fan fires, so later fans follow the
 * ship.
 */
namespace Vantorix.Game;

/// <summary>Fans of normal bullets. The first fan is wide, those that follow are narrower.</summary>
sealed class NoviceGunWeapon : WeaponSkill
{
    static readonly float[] ThreeAngles = [0, 10, -10];
    static readonly float[] FiveAngles = [0, 10, -10, 20, -20];
    static readonly float[] OneAngle = [0];

    SkillSteps? steps;

    /// <summary>
    /// Equals the bullets of all fans that ApplyLevel adds: at level 4, for example, 5 + 1 + 1 = 7.
    /// </summary>
    protected override int[] NominalShotsByLevel => [3, 4, 5, 7, 9];

    protected override void ApplyLevel()
    {
        steps ??= new SkillSteps();
        steps.Clear();
        AddFan(0, SkillLevel > 3 ? FiveAngles : ThreeAngles);
        if (SkillLevel >= 2)
            AddFan(0.08f, SkillLevel > 4 ? ThreeAngles : OneAngle);
        if (SkillLevel >= 3)
            AddFan(0.16f, OneAngle);
    }

    void AddFan(float time, float[] angles) =>
        steps!.AddStep(
            time,
            () =>
            {
                foreach (float angle in angles)
                    FireBullet(ShipPosition + Vector2.UnitY, angle);
            }
        );

    protected override void Activate() => steps!.Run();

    public override void Stop()
    {
        base.Stop();
        steps?.Stop();
    }
}
