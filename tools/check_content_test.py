#!/usr/bin/env python3
"""Tests that check_content.py reports every kind of error, and nothing in correct content."""
import subprocess
import sys
import tempfile
import unittest
from pathlib import Path

GOOD = {
    "content/tables/coin.tsv": "CoinID\tName\tResID\tKind\tIcons\tKind_1\tPara_1\tKind_2\tPara_2\n1\t银币\t7\t1\t7|8\t1\t2\t2\t银币\n2\t元宝\t\t2\n",
    "content/tables/resimg.tsv": "id\tpath\n7\tImage/silver.png\n8\tImage/gold.png\n",
    "content/tables/scence.tsv": "Index\tID\n1\t10100\n",
    "content/tables/message.tsv": "id\ttext\timg_small\n10\t好\\n的\n",
    "content/tables/monst.tsv": "ID\tresID\tskill_ID\n1\t5\t31\n",
    "content/tables/skill.tsv": "ID\tresID\n31\t2010\n",
    "content/tables/SkillData.tsv": "Skillid\tActName\n2010\tskill_zs\n",
    "content/tables/AnimationData.tsv": "Id\tAnimationName\n5\tlord\n",
    "content/pictures/people.txt": "figure/guanyu sheet guanyu 2\n",
    "content/paths/people.tsv": "lord skill_zs\tfigure/guanyu skill\nlord run_zs\tfigure/guanyu run\n",
    "content/references/money.txt": "coin.ResID resimg when Kind=1,3\ncoin.Icons resimg list=|\ncoin.Para_# coin when Kind_#=1 when ResID=7\ncoin.Para_# coin.Name when Kind_#=2\ncoin.CoinID path as=icon/n{}\nresimg.path path\n",
    "content/pictures/money.txt": "# Money\nicon/one icon emblem=coin 2\nicon/two icon emblem=sycee 2\nicon/n1 icon emblem=coin 2\nicon/n2 icon emblem=coin 2\nfigure/hand sheet pointer 2\n",
    "content/paths/money.tsv": "Image/silver.png\ticon/one\nImage/gold.png\ticon/two\nhand Animation1\tfigure/hand tap\nwin.mp3\tmusic/victory\n",
    "content/layouts/Purse.txt": "# Coins\nicon/one 10,20 w=40\nbutton btn_ok 60,20 picture=icon/two text=\"a b\"\n",
    "game/money.cpp": 'show("Image/silver.png", tip(10), CoinId(1), "icon/one");\n// {} = one two\nshow(fmt::format("icon/{}", which));\n'
                      'table("coin").getDataById("1").number("Kind"); row.number("Ki" + end);\n'
                      'load("Image/Purse.json")->find<Button>("btn_ok");\n',
    "content/tables/globedefine.tsv": "Name\tPara_1\nBiWu\t3\n",
    "content/layouts/PurseRow.txt": "panel cell_1\n    caption Label_2\n    layout/Purse\n",
    "content/layouts/Other.txt": "button btn_other\n",
    "game/Network/PacketCmd.h": "enum Asks : int {\n    BUY = 1,\n    SELL = 2\n};\nenum Tells : int {\n    BOUGHT = 1,\n};\n",
    "game/Common/view.h": "T& widget(std::string_view name) const;\nvoid setText(std::string_view name, std::string_view text) const;\n",
    "game/Purse/rules.cpp": """
        Count worth(TableRow row) { return row.number("path") + store.number("volume"); } // row.text("said")
        void all() {
            TableRow row = table("coin").first("Name", "银币", "ResID", 7);
            for (TableRow row : table("message").rows()) use(row.text("text"), row.text("img_small"), '"');
            auto value = [&](const char* column) { return row.number(column); };
            use(row.id<CoinId>({"Para_#", i}), value("Icons"), globalParameter("BiWu", 1));
        }
        constexpr CoinId silver{1},
            gold{2};""",
    "game/Purse/screen.cpp": """
        Buy::Buy(Life& opener) : Popup(opener, "Purse", "btn_ok") {
            CellList list{widget<ListView>("btn_ok"), "PurseRow", {"cell_1"}};
            cell.setText(two ? "Label_2" : "cell_1", "words");
            label.setText("words");
            add<Node>().name = "made";
            for (auto name : {"made", "Label_2"}) widget(name);
            widget<Label>(fmt::format("Label_{}", i));
            auto name = fmt::format("btn_{}", i);
            for (auto [button, by] : {std::pair{"btn_ok", 1}, {"btn_other", 10}}) step(widget(button), by);
        }""",
}

# File, old text, new text, and the error that the checker must report for the new one.
BROKEN = [
    ("content/tables/coin.tsv", "2\t元宝", "1\t元宝", "coin.tsv:3: repeats the id 1 of line 2"),
    ("content/tables/coin.tsv", "7|8", "7|8\t9", "coin.tsv:2: has 10 cells"),
    ("content/tables/coin.tsv", "\t7\t1", "\t9\t1", "coin.tsv:2: ResID names '9'"),
    ("content/tables/coin.tsv", "7|8", "7|9", "coin.tsv:2: Icons names '9'"),
    ("content/tables/coin.tsv", "\t1\t2\t2\t银币", "\t1\t3\t2\t银币", "coin.tsv:2: Para_1 names '3', which is not in the table coin"),
    ("content/tables/coin.tsv", "\t1\t2\t2\t银币", "\t1\t2\t2\t铜钱", "coin.tsv:2: Para_2 names '铜钱', which is not in the table coin.Name"),
    ("content/references/money.txt", "icon/n{}", "icon/{}", "coin.tsv:2: CoinID names 'icon/1'"),
    ("content/tables/message.tsv", "\\n", "\\x", "message.tsv:2: has an unknown escape"),
    ("content/tables/resimg.tsv", "Image/gold", "Image/golden", "resimg.tsv:3: path names 'Image/golden.png'"),
    ("content/references/money.txt", "coin.Icons", "coin.Pictures", "money.txt:2: the table coin has no column Pictures"),
    ("content/tables/SkillData.tsv", "skill_zs", "0", "monst.tsv:2: skill_ID plays the ActName '0', but lord has no such movement"),
    ("content/tables/SkillData.tsv", "skill_zs", "run_zs", "monst.tsv:2: skill_ID plays the ActName 'run_zs'"),
    ("content/pictures/money.txt", "icon emblem=coin", "ikon", "money.txt:2: the workshop has no recipe or template ikon"),
    ("content/pictures/money.txt", "icon/two", "icon/one", "money.txt:3: icon/one is already painted by money.txt:2"),
    ("content/paths/money.tsv", "icon/two", "icon/three", "money.tsv:2: the workshop has no picture or sound icon/three"),
    ("content/paths/money.tsv", "hand tap", "hand wave", "money.tsv:3: figure/hand has no movement wave"),
    ("content/paths/money.tsv", "music/victory", "music/triumph", "money.tsv:4: the workshop has no picture or sound music/triumph"),
    ("game/money.cpp", "silver.png", "copper.png", "money.cpp:1: neither painted nor in content/paths: 'Image/copper.png'"),
    ("content/layouts/Purse.txt", "icon/one", "icon/uno", "Purse.txt:2: 'icon/uno' is neither painted"),
    ("content/layouts/Purse.txt", "=icon/two", "=icon/due", "Purse.txt:3: 'icon/due' is neither painted"),
    ("game/money.cpp", "btn_ok", "btn_buy", "money.cpp:5: no widget btn_buy"),
    ("game/Purse/screen.cpp", '"Purse", "btn_ok"', '"Purse", "cell_1"', "screen.cpp:2: no widget cell_1 in Purse"),
    ("game/Purse/screen.cpp", '"PurseRow"', '"PurseLine"', "screen.cpp:3: there is no layout PurseLine"),
    ("game/Purse/screen.cpp", '{"cell_1"}', '{"cell_1", "cell_2"}', "screen.cpp:3: no widget cell_2 in PurseRow"),
    ("game/Purse/screen.cpp", ': "cell_1"', ': "btn_other"', "screen.cpp:4: no widget btn_other in Purse, PurseRow"),
    ("game/Purse/screen.cpp", '{"made"', '{"mode"', "screen.cpp:7: no widget mode"),
    ("game/Purse/screen.cpp", "Label_{}", "Lable_{}", "screen.cpp:8: no widget Lable_#"),
    ("game/Purse/screen.cpp", '{"btn_ok", 1}', '{"btn_oak", 1}', "screen.cpp:10: no widget btn_oak in any layout"),
    ("game/Purse/screen.cpp", 'label.setText("words")', 'if (poor) toast("words")', "screen.cpp:5: toast() only describes"),
    ("game/Purse/screen.cpp", 'label.setText("words")', "tip(10)", "screen.cpp:5: tip() only describes"),
    ("game/Purse/rules.cpp", '"path"', '"way"', "rules.cpp:2: no table has a column way"),
    ("game/Purse/rules.cpp", '"ResID"', '"path"', "rules.cpp:4: the table coin has no column path"),
    ("game/Purse/rules.cpp", '"text"', '"Name"', "rules.cpp:5: the table message has no column Name"),
    ("game/Purse/rules.cpp", "Para_#", "Param_#", "rules.cpp:7: the table coin has no column Param_#"),
    ("game/Purse/rules.cpp", '"Icons"', '"text"', "rules.cpp:7: the table coin has no column text"),
    ("game/Purse/rules.cpp", "BiWu", "PaTa", "rules.cpp:7: the table globedefine has no row PaTa"),
    ("game/Network/PacketCmd.h", "BUY = 1", "BUY = 2", "PacketCmd.h:3: SELL has the number of BUY"),
    ("game/money.cpp", "Purse.json", "Bag.json", "money.cpp:5: there is no layout for 'Image/Bag.json'"),
    ("game/money.cpp", "\"Kind\"", "\"Sort\"", "money.cpp:4: the table coin has no column Sort"),
    ("game/money.cpp", "tip(10)", "tip(11)", "money.cpp:1: tip(11) is not in the table message"),
    ("game/money.cpp", "CoinId(1)", "CoinId(3)", "money.cpp:1: CoinId(3) is not in the table coin"),
    ("game/Purse/rules.cpp", "gold{2}", "gold{3}", "rules.cpp:10: CoinId(3) is not in the table coin"),
    ("game/money.cpp", "CoinId(1)", "SceneId(1)", "money.cpp:1: SceneId(1) is not in the table scence.ID"),
    ("game/money.cpp", "one two", "one six", "money.cpp:3: neither painted nor in content/paths: 'icon/six'"),
    ("game/money.cpp", "// {}", "//", 'money.cpp:3: add a comment that says what "icon/{}" can be'),
]


def check(files):
    with tempfile.TemporaryDirectory() as folder:
        for name, text in files.items():
            file = Path(folder, name)
            file.parent.mkdir(parents=True, exist_ok=True)
            file.write_text(text, "utf-8")
        done = subprocess.run([sys.executable, Path(__file__).with_name("check_content.py"), folder], capture_output=True, text=True)
        return done.returncode, done.stdout + done.stderr


class CheckContent(unittest.TestCase):
    def test_correct_content_passes(self):
        self.assertEqual(check(GOOD), (0, ""))

    def test_every_fault_is_found(self):
        for name, old, new, sentence in BROKEN:
            with self.subTest(sentence):
                self.assertIn(old, GOOD[name])
                code, said = check(GOOD | {name: GOOD[name].replace(old, new, 1)})
                self.assertEqual(code, 1)
                self.assertIn(sentence, said)


if __name__ == "__main__":
    unittest.main()
