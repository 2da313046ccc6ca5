using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>Where and when one laser bomb of a wave strikes.</summary>
public class LaserBombData(float positionX, float startDelay)
{
    [JsonPropertyName("positionX")]
    public float PositionX { get; } = positionX;

    [JsonPropertyName("timeDelayStart")]
    public float StartDelay { get; } = startDelay;
}
