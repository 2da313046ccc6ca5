using System.Globalization;

namespace Vantorix.Game;

/// <summary>Shows the player's total number of stars.</summary>
public sealed class NumStarView : Component
{
    public Text txtStar = null!;

    protected override void Start() =>
        txtStar.Value = ItemManager.GetAllCurrentStar().ToString(CultureInfo.InvariantCulture);
}
