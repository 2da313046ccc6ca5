namespace Vantorix.Game;

/// <summary>Fans of normal bullets. The first fan is wide, those that follow are narrower.</summary>
sealed class NoviceGunWeapon : WeaponSkill
{
    static readonly float[] Three = [0, 10, -10];
    static readonly float[] Five = [0, 10, -10, 20, -20];
    static readonly float[] One = [0];

    SkillSteps? volley;

    protected override int[] Shots => [3, 4, 5, 7, 9];

    protected override void OnLevel()
    {
        volley ??= new SkillSteps();
        volley.Clear();
        Fan(0, SkillLevel > 3 ? Five : Three);
        if (SkillLevel >= 2)
            Fan(0.08f, SkillLevel > 4 ? Three : One);
        if (SkillLevel >= 3)
            Fan(0.16f, One);
    }

    void Fan(float time, float[] angles) =>
        volley!.At(
            time,
            () =>
            {
                foreach (float angle in angles)
                    Bullet(ShipPosition + Vector2.UnitY, angle);
            }
        );

    protected override void Activate() => volley!.Run();

    public override void Stop()
    {
        base.Stop();
        volley?.Stop();
    }
}
