namespace Vantorix.Game;

/// <summary>The explosion of a large enemy.</summary>
public partial class SkarvelSpaceship : SkarvelComponent
{
    [Unbuilt("boss explosions")]
    public void Explosion() { }
}
