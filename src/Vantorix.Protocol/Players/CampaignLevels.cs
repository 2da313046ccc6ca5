namespace Vantorix.Protocol;

/// <summary>What the server has to know about the levels of the campaign.</summary>
public static class CampaignLevels
{
    public const int Count = 180;
}
