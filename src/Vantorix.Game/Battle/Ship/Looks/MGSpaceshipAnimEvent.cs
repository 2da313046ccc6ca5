namespace Vantorix.Game;

/// <summary>Receives the events of a ship's animations: its side parts, and the ends of the two transformations.</summary>
public class MGSpaceshipAnimEvent : MGBaseAnimEvent
{
    public Animator[] sides = [];
    public Animator? evolveAnim;

    /// <summary>"State|2" plays it on that side part, "State" on all.</summary>
    public void PlaySideAnim(string state_side)
    {
        int bar = state_side.IndexOf('|');
        if (bar >= 0)
        {
            if (int.TryParse(state_side.AsSpan(bar + 1), out int side) && side >= 0 && side < sides.Length)
                sides[side].Play(state_side[..bar]);
            return;
        }
        foreach (Animator side in sides)
            side.Play(state_side);
    }

    public void PlayEvolveAnim(string state) => evolveAnim?.Play(state);

    public void Evolve_OnFinishAnim_Intro() => Tell(static ship => ship.Evolve_OnFinishAnim_Intro());

    public void Evolve_OnStartAnim_Outro() => Tell(static ship => ship.Evolve_OnStartAnim_Outro());

    public void Evolve_OnFinishAnim_Outro() => Tell(static ship => ship.Evolve_OnFinishAnim_Outro());

    static void Tell(Action<Player> what)
    {
        if (Player.instanceExists)
            what(Player.Instance);
    }
}
