using System.Globalization;

namespace Vantorix.Game;

/// <summary>Shows the player's total number of stars.</summary>
public sealed class TotalStarsView : Component
{
    public Text StarsText = null!;

    protected override void Start() =>
        StarsText.Value = CampaignRecords.CountAllStars().ToString(CultureInfo.InvariantCulture);
}
