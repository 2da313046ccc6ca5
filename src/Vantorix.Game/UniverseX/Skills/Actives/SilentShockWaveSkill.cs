namespace Vantorix.Game;

/// <summary>A wave around the ship that silences whoever it reaches.</summary>
sealed class SilentShockWaveSkill : ActiveSkill
{
    public override int Id => 12;

    protected override void Activate() => Blast($"UniverseX/Blasts/Silence{SkillLevel}", ShipPosition);
}
