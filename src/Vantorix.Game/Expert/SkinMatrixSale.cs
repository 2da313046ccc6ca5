/*
 * Numbers the skins on sale from 1 to 38. WeeklySaleSkin has the same numbers and repeats these
 * member names as its JSON names, so the two enums agree only while both change together.
 */
namespace Vantorix.Game;

/// <summary>The matrix skins on weekly sale, named by ship and skin.</summary>
public enum SkinMatrixSale
{
    SKIN1_3 = 1, SKIN2_2 = 2, SKIN2_3 = 3, SKIN3_2 = 4, SKIN3_3 = 5, SKIN4_2 = 6, SKIN4_3 = 7, SKIN5_2 = 8,
    SKIN5_3 = 9, SKIN6_2 = 10, SKIN6_3 = 11, SKIN7_2 = 12, SKIN7_3 = 13, SKIN8_2 = 14, SKIN8_3 = 15, SKIN9_2 = 16,
    SKIN9_3 = 17, SKIN10_2 = 18, SKIN10_3 = 19, SKIN1_5 = 20, SKIN2_4 = 21, SKIN2_5 = 22, SKIN3_4 = 23,
    SKIN3_5 = 24, SKIN4_4 = 25, SKIN4_5 = 26, SKIN5_4 = 27, SKIN5_5 = 28, SKIN6_4 = 29, SKIN6_5 = 30, SKIN7_4 = 31,
    SKIN7_5 = 32, SKIN8_4 = 33, SKIN8_5 = 34, SKIN9_4 = 35, SKIN9_5 = 36, SKIN10_4 = 37, SKIN10_5 = 38,
}
