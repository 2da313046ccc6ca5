namespace Vantorix.Game;

/// <summary>Pairs of mirrored blades of light. Each blade hurts one enemy.</summary>
sealed class SlashGunWeapon : WeaponSkill
{
    /// <summary>
    /// Start position of the right blade of each pair, and the angle by which both blades turn outwards.
    /// </summary>
    static readonly (float X, float Y, float Lean)[] Pairs =
    [
        (0.25f, 0.8f, 0),
        (0.6f, 0.3f, 0),
        (0.8f, 0.3f, 3),
        (1, -0.1f, 6),
    ];
    static readonly int[] PairsByLevel = [1, 1, 2, 3, 4];

    protected override int[] NominalShotsByLevel => [3, 5, 7, 9, 11];

    protected override void Activate()
    {
        for (int i = 0; i < PairsByLevel[Data.LevelIndex]; i++)
        {
            (float x, float y, float lean) = Pairs[i];
            Throw(new Vector2(x, y), -lean, 1);
            Throw(new Vector2(-x, y), lean, -1);
        }
    }

    void Throw(Vector2 from, float angle, float side) =>
        Shoot("UniverseX/Shots/Slash", ShipPosition + from, angle).Transform.LocalScale = new Vector2(side, 1);

    public override void OnTargetHit(SkillShot shot, IDamageable target)
    {
        shot.End();
        Hurt(target, IDamageable.HitImpactType.Slash);
    }
}
