namespace Vantorix.Game;

/// <summary>Heavy balls that explode on the first enemy they hit.</summary>
sealed class BlastCannonWeapon : WeaponSkill
{
    /// <summary>By level: horizontal offset and angle of each ball.</summary>
    static readonly (float X, float Angle)[][] Volleys =
    [
        [(0, 0)],
        [(0, 0)],
        [(0.5f, 0), (-0.5f, 0)],
        [(0.5f, 0), (-0.5f, 0)],
        [(0, 0), (0, 10), (0, -10)],
    ];

    protected override int[] NominalShotsByLevel => [3, 4, 6, 8, 10];

    protected override void Activate()
    {
        foreach ((float x, float angle) in Volleys[Data.LevelIndex])
            Shoot("UniverseX/Shots/Blast", ShipPosition + new Vector2(x, 0.5f), angle);
    }

    public override void OnTargetHit(SkillShot shot, IDamageable target)
    {
        CauseBlast("UniverseX/Blasts/Cannon", target.Transform.Position);
        shot.End();
    }
}
