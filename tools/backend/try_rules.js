// Asks an independent evaluator of hosted rules about every case of the game's own tests:
//
//     npm install targaryen
//     RULE_CASES=cases.json build/tests --gtest_filter='RizidiRules.*'
//     build/tools/backend/rizidi-server --rules > rules.json
//     node tools/backend/try_rules.js rules.json cases.json
const fs = require("fs");
const path = require("path");
const targaryen = require(require.resolve("targaryen", { paths: [process.cwd()] }));

const [rules, cases] = process.argv.slice(2).map((file) => fs.readFileSync(file, "utf8"));
let wrong = 0, count = 0;
for (const line of cases.trim().split("\n")) {
    const { tree, who, method, at, value, allowed, now } = JSON.parse(line);
    const auth = who ? { uid: who, provider: "password" } : null;
    const database = targaryen.database(JSON.parse(rules), tree).as(auth);
    let answer;
    if (method === "GET") answer = database.read(at);
    else if (method === "PATCH") answer = database.update(at, value, now);
    else answer = database.write(method === "POST" ? path.posix.join(at, "fresh") : at, value, { now });
    count++;
    if (answer.allowed === allowed) continue;
    wrong++;
    console.log(`${who} ${method} ${at} ${JSON.stringify(value).slice(0, 80)}: ${answer.allowed}, not ${allowed}`);
}
console.log(`${count} cases, ${wrong} judged otherwise`);
process.exit(wrong ? 1 : 0);
