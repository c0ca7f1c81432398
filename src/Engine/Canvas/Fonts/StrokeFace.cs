/*
 * Turns short strings of digits into glyph pictures, with no font file. Find makes a glyph number
 * of a code point; Advance and Draw both look up its strokes through StrokesOf, so width and
 * picture rest on the same points. Draw measures how far each pixel lies from the nearest stroke
 * and makes coverage of that distance. All pictures share one buffer, so one must be used up
 * before the next Draw.
 */
namespace Drovnik.Engine;

/// <summary>
/// Plain lettering drawn with a round pen: capitals, digits and signs, with small capitals for the other letters.
/// For machines without fonts.
/// </summary>
internal sealed class StrokeFace : Face
{
    /// <summary>
    /// SmallCapital shrinks the distances between points but not the pen, so small letters keep the
    /// stems of large ones.
    /// </summary>
    private const float Unit = 0.115f, Pen = 0.045f, Margin = 0.08f, SmallCapital = 0.78f;
    private const int Baseline = 2, Missing = 1;

    /// <summary>
    /// From the blank to the grave accent, then the four signs after z. Pairs of digits are points, x from the left and y from below;
    /// a blank lifts the pen.
    /// </summary>
    private static readonly string[] Strokes =
    [
        "", "0804 0202", "0806 1816", "1218 3238 0646 0444", "473818070615354443321203 2921", "0248 0707 4343", "42161728370403122244", "0806",
        "18070312", "08171302", "2723 0446 0644", "0545 2723", "0201", "0535", "0202", "0238",
        "120307183847433212 1436", "071812 0222", "07183847460242", "0718384746354443321203 1535", "32380444", "4808053544433202",
        "4738180703123243443505", "084812", "15060718384746351504031232434435", "0312324347381807061545", "0303 0606", "0606 0301",
        "370533", "0646 0444", "073503", "07183847462524 2222", "343616144447381807031242",
        "0206284642 0444", "02083847463505 3544433202", "4738180703123243", "02083847433202", "48080242 0535", "480802 0535",
        "47381807031232434525", "0208 4248 0545", "0828 1812 0222", "4843321203", "0208 480542", "080242", "0208254842", "02084248",
        "120307183847433212", "02083847463505", "120307183847433212 2442", "02083847463505 2542", "473818070615354443321203", "0848 2822",
        "080312324348", "082248", "0812263248", "0248 0842", "082548 2522", "08480242",
        "18080212", "0832", "08181202", "062846", "0141", "0817",
        "28171605141322", "0901", "08171625141302", "05163546",
    ];

    private byte[] _coverage = new byte[1024];

    public StrokeFace() => (Ascent, Descent, Gap) = (0.92f, 0.24f, 0f);

    /// <summary>Every code point has a glyph here: an empty box if nothing better.</summary>
    public override int Find(int codePoint) => codePoint is >= ' ' and <= '~' or '·' ? codePoint : codePoint == 0xA0 ? ' ' : Missing;

    public bool Has(int codePoint) => Find(codePoint) != Missing;

    public override float Advance(int glyph)
    {
        // The blank has no points and would get only margins and pen, 0.205.
        if (glyph == ' ')
            return 0.32f;
        string strokes = StrokesOf(glyph, out float scale);
        int right = 0;
        for (int i = 0; i < strokes.Length; i += 2)
        {
            if (strokes[i] == ' ')
                i++;
            right = Math.Max(right, strokes[i] - '0');
        }
        // The rightmost point decides: 'A' reaches 4, which gives 4 * 0.115 + 0.16 + 0.045 =
        // 0.665; 'a' has the same strokes at 0.78 and gets about 0.564.
        return right * Unit * scale + Margin * 2f + Pen;
    }

    public override GlyphPicture Draw(int glyph, float pixels, float shift)
    {
        string strokes = StrokesOf(glyph, out float scale);
        if (strokes.Length == 0)
            return default;
        int width = (int)MathF.Ceiling(Advance(glyph) * pixels + shift) + 1, top = (int)MathF.Ceiling((7f * Unit + Pen) * pixels) + 1;
        int height = top + (int)MathF.Ceiling((Baseline * Unit + Pen) * pixels) + 1;
        // Twice the need is taken, so that slowly growing sizes don't allocate each time. Old
        // contents may stay, as the loops write each pixel of the picture.
        if (_coverage.Length < width * height)
            _coverage = new byte[width * height * 2];
        // The distance from a stroke's middle at which a pixel is half covered. At size 10 it
        // would be 0.45; raised to 0.5, it still gives full coverage to a pixel centred on the
        // stroke.
        float pen = MathF.Max(Pen * pixels, 0.5f);
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++)
            {
                // The pixel's centre, counted from where x digit 0 meets the baseline; rows run
                // down, y runs up.
                Vector2 pixel = new(x + 0.5f - shift - (Margin + Pen / 2f) * pixels, top - y - 0.5f);
                float distance = Distance(strokes, pixel / (Unit * pixels * scale)) * Unit * pixels * scale;
                _coverage[y * width + x] = (byte)(Numbers.Clamp01(pen - distance + 0.5f) * 255f);
            }
        return new GlyphPicture(_coverage, width, height, 0, top);
    }

    private static string StrokesOf(int glyph, out float scale)
    {
        scale = glyph is >= 'a' and <= 'z' ? SmallCapital : 1f;
        // Small letters borrow the capitals' entries, so the table skips them and '{' follows the
        // grave accent at index 65.
        return glyph switch
        {
            Missing => "0208484202",
            '·' => "0505",
            >= 'a' and <= 'z' => Strokes[glyph - 'a' + 'A' - ' '],
            >= '{' => Strokes[glyph - '{' + '`' - ' ' + 1],
            _ => Strokes[glyph - ' '],
        };
    }

    /// <summary>From a place in units, y from the baseline, to the nearest stroke.</summary>
    private static float Distance(string strokes, Vector2 place)
    {
        float nearest = float.MaxValue;
        Vector2? last = null;
        for (int i = 0; i < strokes.Length; i += 2)
        {
            if (strokes[i] == ' ')
            {
                last = null;
                i++;
            }
            Vector2 point = new(strokes[i] - '0', strokes[i + 1] - '0' - Baseline);
            // A stroke needs two points, which is why a dot is written as the same point twice, as
            // in "0202".
            if (last is { } from)
                nearest = MathF.Min(nearest, Distance(from, point, place));
            last = point;
        }
        return nearest;
    }

    private static float Distance(Vector2 from, Vector2 to, Vector2 place)
    {
        Vector2 way = to - from;
        // Held to 0 to 1, the nearest place never leaves the stroke, which rounds its ends. A dot
        // has no length and would divide zero by zero.
        float along = way == Vector2.Zero ? 0f : Numbers.Clamp01(Vector2.Dot(place - from, way) / way.LengthSquared());
        return Vector2.Distance(place, from + way * along);
    }
}
