/*
 * Gives each skin on sale the number under which SkinOfTheWeek saves it. PickSkin finds a member
 * by building its name from ship and skin, such as Ship4Skin2, so a renamed member is no longer
 * found and yields 0. No member is 0, which stands for no known skin. Changing a number would turn
 * a saved sale into another skin.
 */
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>The matrix skins on weekly sale, named by ship and skin.</summary>
// csharpier-ignore-start
public enum WeeklySaleSkin
{
    /// <summary>
    /// Ship 1 has no skin 2 here, which is why PickSkin always starts from skin 3 for it.
    /// </summary>
    [JsonStringEnumMemberName("SKIN1_3")] Ship1Skin3 = 1,
    [JsonStringEnumMemberName("SKIN2_2")] Ship2Skin2 = 2,
    [JsonStringEnumMemberName("SKIN2_3")] Ship2Skin3 = 3,
    [JsonStringEnumMemberName("SKIN3_2")] Ship3Skin2 = 4,
    [JsonStringEnumMemberName("SKIN3_3")] Ship3Skin3 = 5,
    [JsonStringEnumMemberName("SKIN4_2")] Ship4Skin2 = 6,
    [JsonStringEnumMemberName("SKIN4_3")] Ship4Skin3 = 7,
    [JsonStringEnumMemberName("SKIN5_2")] Ship5Skin2 = 8,
    [JsonStringEnumMemberName("SKIN5_3")] Ship5Skin3 = 9,
    [JsonStringEnumMemberName("SKIN6_2")] Ship6Skin2 = 10,
    [JsonStringEnumMemberName("SKIN6_3")] Ship6Skin3 = 11,
    [JsonStringEnumMemberName("SKIN7_2")] Ship7Skin2 = 12,
    [JsonStringEnumMemberName("SKIN7_3")] Ship7Skin3 = 13,
    [JsonStringEnumMemberName("SKIN8_2")] Ship8Skin2 = 14,
    [JsonStringEnumMemberName("SKIN8_3")] Ship8Skin3 = 15,
    [JsonStringEnumMemberName("SKIN9_2")] Ship9Skin2 = 16,
    [JsonStringEnumMemberName("SKIN9_3")] Ship9Skin3 = 17,
    [JsonStringEnumMemberName("SKIN10_2")] Ship10Skin2 = 18,
    [JsonStringEnumMemberName("SKIN10_3")] Ship10Skin3 = 19,
    /// <summary>
    /// From here on come the later versions, which PickSkin reaches by adding 2 to an owned skin:
    /// Ship1Skin3 leads to Ship1Skin5.
    /// </summary>
    [JsonStringEnumMemberName("SKIN1_5")] Ship1Skin5 = 20,
    [JsonStringEnumMemberName("SKIN2_4")] Ship2Skin4 = 21,
    [JsonStringEnumMemberName("SKIN2_5")] Ship2Skin5 = 22,
    [JsonStringEnumMemberName("SKIN3_4")] Ship3Skin4 = 23,
    [JsonStringEnumMemberName("SKIN3_5")] Ship3Skin5 = 24,
    [JsonStringEnumMemberName("SKIN4_4")] Ship4Skin4 = 25,
    [JsonStringEnumMemberName("SKIN4_5")] Ship4Skin5 = 26,
    [JsonStringEnumMemberName("SKIN5_4")] Ship5Skin4 = 27,
    [JsonStringEnumMemberName("SKIN5_5")] Ship5Skin5 = 28,
    [JsonStringEnumMemberName("SKIN6_4")] Ship6Skin4 = 29,
    [JsonStringEnumMemberName("SKIN6_5")] Ship6Skin5 = 30,
    [JsonStringEnumMemberName("SKIN7_4")] Ship7Skin4 = 31,
    [JsonStringEnumMemberName("SKIN7_5")] Ship7Skin5 = 32,
    [JsonStringEnumMemberName("SKIN8_4")] Ship8Skin4 = 33,
    [JsonStringEnumMemberName("SKIN8_5")] Ship8Skin5 = 34,
    [JsonStringEnumMemberName("SKIN9_4")] Ship9Skin4 = 35,
    [JsonStringEnumMemberName("SKIN9_5")] Ship9Skin5 = 36,
    /// <summary>
    /// Follows Ship10Skin2 once that is owned, as 2 + 2 = 4.
    /// </summary>
    [JsonStringEnumMemberName("SKIN10_4")] Ship10Skin4 = 37,
    [JsonStringEnumMemberName("SKIN10_5")] Ship10Skin5 = 38,
}
// csharpier-ignore-end
