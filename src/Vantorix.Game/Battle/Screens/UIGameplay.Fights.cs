namespace Vantorix.Game;

public partial class UIGameplay
{
    public Score? scoreController;
}

/// <summary>The score of endless runs, events and tournaments.</summary>
[Unbuilt("the battle's score")]
public partial class Score : Component
{
    public void AddPoint(int points) { }
}
