namespace Vantorix.Game;

public partial class GameManager
{
    /// <summary>Whether this battle offers bomb, shield and slow motion.</summary>
    public bool canShowInGameItem => !ItemManager.isSpecialDrone && Mode.HasItems;
}
