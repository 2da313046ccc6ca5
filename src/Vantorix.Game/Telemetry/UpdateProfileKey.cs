/*
 * Names the parameters of a profile log message. The member name is what gets sent, so renaming a
 * member changes the data, while its number does not travel with it. Names are case-sensitive and
 * must stay unique.
 */
namespace Vantorix.Game;

/// <summary>Parameters of a message in the profile log. They are sent by member name.</summary>
public enum UpdateProfileKey
{
    /// <summary>
    /// Each number is written out, so a member can be moved without changing its value.
    /// </summary>
    n = 0, a = 1, b = 2, c = 3, ld = 4, d = 5, dd = 6, e = 7, f = 8, g = 9, h = 10, wr = 11, k = 12, ci = 13,
    ts = 14, pp = 15, sl = 16, cl = 17, ml = 18, v = 19, cn = 20, ca = 21, va = 22, w = 23, el = 24, fv = 25,
    fs = 26, fw = 27, uf = 28, fb = 29, oa = 30, dl = 31, xl = 32, lv = 33, tl = 34, ip = 35, pt = 36, lt = 37,
    pu = 38, pl = 39, ns = 40, p1 = 41, p2 = 42, sk = 43, st = 44, sp = 45, sb = 46, se = 47, rt = 48, ut = 49,
    si = 50, ss = 51, xp = 52, di = 53, du = 54, dp = 55, ds = 56, vl = 57, vp = 58, ei = 59, sr = 60, ti = 61,
    pi = 62, am = 63, tr = 64, rc = 65, ai = 66, bt = 67, cr = 68, ac = 69, ta = 70, mi = 71, bo = 72, dc = 73,
    ct = 74, li = 75, rd = 76, da = 77, ec = 78, en = 79, es = 80, cp = 81, dt = 82, pa = 83, pc = 84, m = 85,
    fn = 86, cv = 87, sv = 88, fx = 89, ch = 90, vu = 91, sh = 92, su = 93, clt = 94, tk = 95, co = 96, it = 97,
    /// <summary>
    /// The values run without a gap from 0 to 148 except for 109: ri is 108 and tw, the next one,
    /// is 110. A new member at the end would take 149.
    /// </summary>
    id = 98, sn = 99, bp = 100, qi = 101, db = 102, tm = 103, vt = 104, rk = 105, dm = 106, rw = 107, ri = 108,
    tw = 110, at = 111, cd = 112, sd = 113, ix = 114, ud = 115, av = 116, vw = 117, em = 118, rp = 119, dr = 120,
    td = 121, ssr = 122, tg = 123, rs = 124, ee = 125, ht = 126, dy = 127, rr = 128, wt = 129, hp = 130, gm = 131,
    wp = 132, ak = 133, pk = 134, akl = 135, pkl = 136, wv = 137, wi = 138, wd = 139, mhp = 140, xs = 141, xc = 142,
    xsu = 143, xe = 144, xdv = 145, xat = 146, xbs = 147, lg = 148,
}
