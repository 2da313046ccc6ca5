namespace Vantorix.Game;

// Some bosses use the traps that ships lay for each other in matches.
public partial class MGBossController
{
    /// <summary>Ships by the skin whose skill it is: entry 0 for skin 3, 1 for skin 5, later ones for skin 7.</summary>
    public IntList[] pvpSkills = [];

    /// <summary>True when a skill takes the place of a shot.</summary>
    [Unbuilt("battle traps of bosses")]
    bool TakeSkillTurn() => false;

    [Unbuilt("battle traps of bosses")]
    public void UsePvpSkill() { }
}
