using System.Globalization;

namespace Vantorix.Game;

/// <summary>All stars of the player.</summary>
public sealed class NumStarView : Component
{
    public Text txtStar = null!;

    protected override void Start() => txtStar.Value = ItemManager.GetAllCurrentStar().ToString(CultureInfo.InvariantCulture);
}
